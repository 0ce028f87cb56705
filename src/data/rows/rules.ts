/** `base_const`: a single value of any kind. */
export interface ConstRow {
  id: number;
  desc: string;
  value: unknown;
}

/** `base_func_open`: a feature that opens with progress. */
export interface FuncOpenRow {
  id: number;
  name: string;
  /** Look while closed: 0 hidden, 1 grey, 2 as if open. */
  status?: number;
  /** The toast when it is tapped while closed. */
  tip?: string;
  /** 1 a monster is killed, 2 a stage is passed, 3 a day of the role has come. */
  open_type: number;
  open_args: number[];
  close_type?: number;
  close_args?: number[];
}

/** `base_guide`: a step of the tutorial. */
export interface GuideRow {
  id: number;
  group: number;
  step: number;
  /** 1 forced, 2 weak. */
  type: number;
  /** The screen's node below "UI/UIViews/". */
  view_path?: string;
  /** The target below that node; "name#k" is item k of a list. */
  btn_path?: string;
  /** Another name of `btn_path`. */
  target?: string;
  content?: string;
  /** Text box 1 above the target (when missing), 2 below. */
  content_offset?: number;
}

/** `base_server_error_code` */
export interface ServerErrorCodeRow {
  id: number;
  ch: string;
}
