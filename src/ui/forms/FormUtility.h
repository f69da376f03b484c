#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace orvanta {

class Animation;
class Image;
class MapObject;
class Sprite;
class UIRenderer3D;
class ZO_Btn;
class ZoFontStyle;
class ZoText;
struct InfoSetupData;
enum class BUFF_HIGHLIGHT_TYPE_ENUM : int32_t;
enum class CrystalType : int32_t;
enum class ResourceType : int32_t;
namespace GlobalConstants {
struct IconSetup;
}

// What forms, widgets and view models share: durations and numbers as short texts, icons, objects prepared for the
// interface, sizes in its units and in pixels.
class FormUtility {
public:
    static constexpr int32_t billion = 1000000000, million = 1000000, thousand = 1000;
    using IconTable = std::span<const GlobalConstants::IconSetup>; // empty: the game's own

    // Durations: "1d 1h 1m 1s" from the largest unit on; without zeros; the two largest units; weeks, days, hours.
    static std::string FormatSeconds(int32_t seconds, bool returnThree, bool shortTimeNames);
    static std::string FormatSecondsWithoutZeros(int32_t seconds, bool returnThree, bool shortTimeNames);
    static std::string FormatSecondsTwoMaxNoZeros(int32_t seconds, bool fullName, bool includeSeconds);
    static std::string FormatSecondsForShield(int32_t seconds, bool firstValue); // firstValue: the first unit alone
    static std::string FormatedDigitsToSeparatoredText(int32_t number);          // "1.5 K"
    static void ControlFormatedDigitsText(ZoText* text, std::string_view value, bool toDigitNumber);

    static SceneObject* SetIcon(std::string_view name, int32_t layer); // none, with a warning
    static SceneObject& SetupIcon(const SceneObject& source, int32_t layer);
    static bool SetImageFromAtlas(Image* image, std::string_view iconId, bool resizeTargetByNativeSize = false,
                                  bool applyCustomPivot = false);
    static Handle<Sprite> GetSpriteFromAtlas(std::string_view iconId);
    static bool HasSpriteInAtlases(std::string_view iconId);
    static bool SetupImageToResourceIcon(ResourceType type, Image* image, IconTable icons = {});
    static bool SetupImageToCrystalIcon(CrystalType type, Image* image, IconTable icons = {},
                                        bool resizeTargetByNativeSize = false);
    // After one of these: hides an icon that was not found; another one gets the height that the table says.
    static void ShowIcon(Image& image, bool found, IconTable icons, std::string_view key, float scale = 1);
    static CrystalType ConvertStringToCrystalType(std::string_view text);
    static void ControlButtonGrayscale(ZO_Btn* button, ZoText* text, const Handle<ZoFontStyle>& textStyle, bool gray);

    static void SwitchRaycastTarget(SceneObject* object, bool raycastTarget); // of all graphics below
    static void SetLayer(int32_t layer, SceneObject& object);
    static void SetupAnimationsForUnscaledTime(SceneObject* object);
    static void PlayDefaultAnimation(SceneObject& object, bool usePureAnimation);
    static void SetLoopAnimationAndPlay(Animation* animation, bool usePureAnimation);
    static void PrepareForGuiRenderer(SceneObject* object, MapObject* mapObject, bool isUnit);
    static Component* InstantiateItem(const SceneObject& source, const ClassInfo& type); // none when it has no such one

    // Models for UIRenderer3D, mostly from the object pool (FormUtility.Models.cpp). Of several loads for one renderer
    // the latest counts; what the others bring, and what comes too late for a cancelled one, goes back.
    using Renderer3D = Handle<UIRenderer3D>;
    static bool SetModelToRenderer(UIRenderer3D& renderer, const std::string& path); // at once; false: there is none
    // The renderer is hidden until the model is there.
    static void SetModelToRendererByPath(Renderer3D renderer, std::string path, CancellationToken token);
    static Task<bool> SetModelToRendererAsync(Renderer3D renderer, std::string path, CancellationToken token,
                                              Callback<void(bool)> cb = {});
    static Task<bool> SetModelToRendererAsync(Renderer3D renderer, std::string code, std::string folderName,
                                              CancellationToken token, Callback<void(bool)> cb = {});
    static Task<> SetModelToRendererUnit(Renderer3D renderer, Ref<MapObject> in_logicMapObject, std::string unitCode,
                                         std::string unitClass, BUFF_HIGHLIGHT_TYPE_ENUM in_rimHiglightType,
                                         std::string asset_version, CancellationToken token);
    static Task<> SetModelToRenderer(Renderer3D renderer, Ref<MapObject> in_logicMapObject, bool in_isUnit,
                                     std::string code, std::string classId, std::string asset_version,
                                     std::string builderSuffix, CancellationToken token);
    // The model of an info card.
    static Task<> SetModelToRenderer(Renderer3D target, std::string code, InfoSetupData data, Callback<void()> cb = {});

    // The interface is laid out for 960 x 640 units.
    static Vector2 ConvertGuiResolutionToRealResolution(const Vector2& size);
    static Vector2 ConvertRealResolutionToGuiResolution(const Vector2& size);
    static Vector2 GetNormalizedScreenSize();
    static float GetCanvasScaleFactor();
    static Vector2 Adjust(const Vector2& box, const Vector2& size); // the largest of that shape in the box
    static int32_t GetDigitsAfterPoint(float value);

    // Components
    template <class T> static T& AddComponent(SceneObject& go) { return go.GetOrAddComponent<T>(); }
    template <class T> static void RemoveComponent(SceneObject& go) { DestroyObject(go.GetComponent<T>()); }
    template <class T> static void SetEnableValueForComponent(SceneObject& go, bool enabled) {
        if (T* component = go.GetComponent<T>()) component->SetEnabled(enabled);
    }
    template <class T> static void DisableComponent(SceneObject& go) { SetEnableValueForComponent<T>(go, false); }
    template <class T> static T* FindParentObject(const Component* sender) { // itself first
        return sender ? sender->GetSceneObject().GetComponentAbove<T>() : nullptr;
    }
    template <class T> static T* InstantiateItem(const SceneObject& source) {
        SceneObject& made = *SceneObject::Instantiate(source, Vector3{}, Quaternion{});
        T* item = made.GetComponent<T>();
        if (!item) DestroyObject(&made);
        return item;
    }
    static Task<Handle<SceneObject>> FindFormItem(std::string name, CancellationToken cancellation); // its template
    // A widget from the template of its class's name. None, with a word in the log: cancelled, or there is no template.
    template <class T> static Task<Handle<T>> CreateFormItem(CancellationToken cancellation) {
        const std::string name(TypeName<T>());
        const Handle<SceneObject> source = co_await FindFormItem(name, cancellation);
        if (!CanCreateFormItem(name, source, cancellation)) co_return nullptr;
        co_return InstantiateItem<T>(*source);
    }
    template <class T> static T& CreateChildMaskableGraphic(Transform& parent, std::string_view name, int32_t index) {
        SceneObject& object = SceneObject::Create(name);
        T& graphic = object.AddComponent<T>();
        object.GetTransform().SetParent(&parent, true);
        object.GetTransform().SetLocalPosition({0, 0, 0});
        object.GetTransform().SetSiblingIndex(index);
        return graphic;
    }
    template <class T>
    static T ChooseCrystalObject(CrystalType type, T small, T middle, T bigIcon, T boost) { // by the crystal's size
        const auto number = int32_t(type);
        if (number == 12) return boost;
        if (number < 0 || number > 12) return T{};
        return number % 3 == 0 ? small : number % 3 == 1 ? middle : bigIcon;
    }

private:
    static bool CanCreateFormItem(const std::string& name, const Handle<SceneObject>& source,
                                  const CancellationToken& cancellation);
};

} // namespace orvanta
