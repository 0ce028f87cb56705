/** In order: white space, both kinds of comment, a number with whatever digits and points cling to it, an operator. */
const TOKEN = /\s+|\/\*[\s\S]*?\*\/|\/\/.*|[\d.]+|\/\*|\*\*|\+\+|--|[\s\S]/g;
const IGNORED = /^(\s|\/\/|\/\*[\s\S])/;
const NUMBER = /^((0|[1-9]\d*)(\.\d*)?|\.\d+)$/;

/** The value of a text of numbers, `+ - * / **` and parentheses. Throws a `SyntaxError` for any other text. */
export function evaluateArithmetic(text: string): number {
  const tokens = text.match(TOKEN) ?? [];
  return new Parser(tokens.filter((token) => !IGNORED.test(token))).readAll();
}

/** Recursive descent that computes as it reads. */
class Parser {
  private index = 0;

  constructor(private readonly tokens: readonly string[]) {}

  readAll(): number {
    const value = this.readSum();
    if (this.index < this.tokens.length) throw this.unexpected();
    return value;
  }

  private readSum(): number {
    let value = this.readProduct();
    while (true) {
      if (this.accept("+")) value += this.readProduct();
      else if (this.accept("-")) value -= this.readProduct();
      else return value;
    }
  }

  private readProduct(): number {
    let value = this.readPower();
    while (true) {
      if (this.accept("*")) value *= this.readPower();
      else if (this.accept("/")) value /= this.readPower();
      else return value;
    }
  }

  /** A signed operand is never the base of a power: "-2 ** 2" could mean two things. */
  private readPower(): number {
    const next = this.tokens[this.index];
    if (next === "+" || next === "-") return this.readSigned();
    const base = this.readPrimary();
    return this.accept("**") ? base ** this.readPower() : base;
  }

  private readSigned(): number {
    if (this.accept("+")) return this.readSigned();
    return this.accept("-") ? -this.readSigned() : this.readPrimary();
  }

  private readPrimary(): number {
    if (this.accept("(")) {
      const value = this.readSum();
      if (!this.accept(")")) throw this.unexpected();
      return value;
    }
    const token = this.tokens[this.index] ?? "";
    if (!NUMBER.test(token)) throw this.unexpected();
    this.index++;
    return Number(token);
  }

  private accept(token: string): boolean {
    if (this.tokens[this.index] !== token) return false;
    this.index++;
    return true;
  }

  private unexpected(): SyntaxError {
    const token = this.tokens[this.index];
    return new SyntaxError(token === undefined ? "Unexpected end" : `Unexpected "${token}"`);
  }
}
