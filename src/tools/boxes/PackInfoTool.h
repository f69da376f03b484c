/*
 * Declares a tool that works on one pack, given by its code, either to show what it can hold or to
 * open it. Two of the factories take the caller's separate values and the third a ready SetupData;
 * the constructor takes that same struct, and the tool keeps it as its one record of the mode, the
 * pack and the starting point. The protected and private overrides are the hooks that ToolBase
 * offers for forms and events.
 */
#pragma once

#include "engine/base/Maths.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolBase.h"
#include "ui/boxes/PackOpenModeType.h"

namespace orvanta {

class ActionBase;
class MapView;
class RectTransform;
class UIAvailableCardItem;
class UIEventArgs;
class UIFormPackInfo;
struct FragmentData;

class PackInfoTool : public ToolBase { // shows what a pack can hold, or opens it
public:
    struct SetupData {
        PackOpenModeType OpenMode = PackOpenModeType::None;
        int32_t PackCode = 0;
        std::optional<Vector2> FromScreenPoint; // none: the middle of the screen
        std::string InfoText;
        bool Test = false; // The opening runs dry.
        Callback<void()> Completed;
        Ref<ActionBase> Opening; // already run by the caller
    };

    static Ref<PackInfoTool> Create(MapView* view, SetupData setup);
    static Ref<PackInfoTool> CreateToShowFragments(MapView* view, int32_t code, Vector3 fromScreenPoint,
                                                   std::string infoText);
    static Ref<PackInfoTool> CreateToOpenContent(MapView* view, int32_t code, Vector3 fromScreenPoint,
                                                 Callback<void()> completed);
    PackInfoTool(MapView* view, SetupData setup);
    ~PackInfoTool() override;

    // Read straight from the stored setup, so there is no second copy of the mode to keep in step.
    PackOpenModeType OpenMode() const { return _setup.OpenMode; }
    RectTransform* GetClaimButtonTargetForTutor() const;
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    static constexpr float PreferredInfoPopupWidth = 550, PivotCenterRange = 100; // in pixels from the screen's middle
    static constexpr size_t LongText = 60;

    void Listen(bool listen) override;
    void SetupForm(UIFormPackInfo& form);
    void SetupInfo(UIFormPackInfo& form);
    void OnFormOpened();
    void OnPackItemsRefreshed();
    void EnterState(); // The form turns to the page of its content type.
    Vector2 StartPoint() const;
    // Ends the tool without stopping all its jobs.
    void Close() { Destroy(false); }
    void Open();
    void OpenForRestPoints();
    void OnAvailableCardClicked(UIAvailableCardItem& item);
    // The item goes by value, yet the forward declaration above is enough for this line; the
    // definition of the method needs the full type.
    void OnPackItemClicked(FragmentData item);
    void OnCardDiscovered(const UIEventArgs& args);
    Task<> PresentCard(int32_t cardClassId);

    SetupData _setup;
    bool _opened = false, _packInfoFormOpened = false, _packContentItemsRefreshed = false;
};

} // namespace orvanta
