/*
 * Forward declarations for headers that name these types without needing their definitions. The
 * enums state their underlying type, which makes them complete enough to be passed by value.
 */
#pragma once

namespace orvanta {

class Object;
class Component;
class SceneObject;
class Transform;
class Scene;
class Scenes;
class SceneInstaller;
class DataAsset;
class TextAsset;
class Bundle;
class BundleLoad;
class BundleManifest;
class Application;
class ObjectClass;
struct BundleVersion;
struct IGuiPass; // of ui
struct AssetLocation;

enum class Search : int32_t;
enum class Receiver : int32_t;
enum class Space : int32_t;
enum class PlayerKind : int32_t;
enum class ScreenOrientation : int32_t;

template <class... Args> class WiredEvent;
template <class T> class AssetLoad;
template <class T> class AssetReference;

} // namespace orvanta
