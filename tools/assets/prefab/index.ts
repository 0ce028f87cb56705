export {
  type AssetReference,
  asset,
  type Bind,
  type Children,
  call,
  type Field,
  fields,
  type Method,
  picture,
} from "./pieces";
