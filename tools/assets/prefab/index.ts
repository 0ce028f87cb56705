export {
  type AssetReference,
  asset,
  type Bind,
  type Children,
  call,
  type Field,
  fields,
  type Method,
  type NodeAttributes,
  picture,
} from "./pieces";
