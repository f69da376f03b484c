#pragma once

#include "engine/base/Maths.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "model/world/Label.h"
#include "ui/boxes/UniversalBox.h"

namespace orvanta {

template <class T> class Lazy;
class Changes;
class FragmentsObserver;
class RestartAppSignal;
class SceneObject;
class SignalBus;
class ToolBase;
class UniversalBox;
class UniversalBoxItem;

// The scripts tell what boxes are and hold; this service asks them, runs the commands and opens the windows.
class UniversalBoxHelper {
public:
    static constexpr std::string_view HarvesterUniversalBoxPrefabPath =
        "Harvesters/UniversalContainer/UniversalContainer";
    static constexpr std::string_view UniversalBoxPrefabPath =
        "Harvesters/NotHarvesterUniversalContainer/NotHarvesterUniversalContainer";
    template <class T> struct OrError {
        T Value{};
        std::string Error; // empty when all went well
    };
    using Boxes = OrderedMap<std::string, int32_t>;

    void Construct(SignalBus& signalBus, Lazy<FragmentsObserver>& fragmentsObserver);

    std::vector<std::string> GetUniversalBoxIds() const;
    OrError<Ref<UniversalBox>> GetBoxPreview(std::string_view boxId) const;
    Ref<UniversalBox> GetUniversalBoxPreviewItem(std::string_view boxId) const;
    Ref<UniversalBox> GetUniversalBoxPreviewItem(int32_t code) const;
    int32_t GetUniversalBoxId(std::string_view boxId) const; // 0: there is no such box
    std::string GetUniversalBoxIconId(int32_t code) const;
    std::string GetUniversalBoxIconId(std::string_view boxId) const;
    std::string GetUniversalBoxName(int32_t code) const;
    std::string GetUniversalBoxPreviewName(std::string_view boxId) const; // "" for a box without a preview
    std::vector<Ref<UniversalBox>> GetCurrentUserBoxes() const;
    static Boxes GetBoxes(const Changes& changes); // those that were gained

    OrError<std::vector<Ref<UniversalBoxItem>>> OpenBox(std::string_view boxId, bool dryMode);
    OrError<Ref<UniversalBox>> BuyBox(std::string_view boxId);
    // New models: one that flies in, and one that stands there in the colours of its kind.
    Task<Handle<SceneObject>> GetHarvesterUniversalBoxObject(CancellationToken cancellationToken);
    Task<Handle<SceneObject>> GetUniversalBoxObject(std::string boxId, CancellationToken cancellationToken);

    // Each window becomes the child of the tool (tools/boxes/UniversalBoxTool.cpp).
    Task<UniversalBoxResult> OpenUniversalBox(ToolBase& tool, int32_t boxCode);
    Task<UniversalBoxResult> OpenUniversalBox(ToolBase& tool, std::string boxId, int32_t boxesCount = 1,
                                              std::optional<Vector2> harvesterMoveFromScrPoint = {},
                                              bool waitOpenObjectEffectCompleted = true);
    Task<> OpenBoxes(ToolBase& tool, Boxes boxes, CancellationToken token, float startDelay,
                     Callback<std::optional<Vector3>(int32_t)> getHarvesterStartScrPoint = {});
    Task<> OpenUniversalBoxInfo(ToolBase& tool, std::string boxId,
                                std::optional<Vector2> harvesterMoveFromScrPoint = {});
    Task<UniversalBoxResult> OpenUniversalBoxWithBuyButton(ToolBase& tool, std::string boxId, Label priceText,
                                                           CancellationToken token);

private:
    void OnRestart(const RestartAppSignal&) { _boxesPreviewsByBoxId.clear(); }

    Lazy<FragmentsObserver>* _fragmentsObserver = nullptr;
    mutable std::map<std::string, Ref<UniversalBox>, std::less<>> _boxesPreviewsByBoxId;
};

} // namespace orvanta
