/*
 * Declares the tool behind the box window. Its setup stays constant for its whole life, while the
 * result and the number of boxes left change as it runs. The form's events reach it through a view
 * model that it shares with the form, and its creator learns the outcome from the callback or by
 * awaiting the result.
 */
#pragma once

#include "model/world/Label.h"
#include "tools/chain/ToolBase.h"
#include "ui/boxes/UIFormUniversalBox.h"
#include "ui/boxes/UniversalBox.h"

namespace orvanta {

class DroppedCardFragmentViewModelBase;
class MapView;
class UIFormUniversalBox;
class UIFormUniversalBoxViewModel;
class UIUniversalBoxItemViewModel;
class ZO_Btn;

// Shows what a kind of box can hold, or opens such boxes one after the other.
class UniversalBoxTool : public ToolBase {
public:
    using Result = UniversalBoxResult;
    struct ToolSetupData {
        std::string BoxId;
        UniversalBox::PreviewMode PreviewMode{};
        int32_t BoxesCount = 1;
        Callback<void(bool)> ToolDestroyedCallback; // gets false after an error
        bool DryMode = false;
        // Replaces the text of the open button when set.
        std::optional<Label> PriceText;
        // Handed to the view model's data as it is, even when empty.
        std::optional<Vector2> HarvesterMoveFromScrPoint;
    };

    static Ref<UniversalBoxTool> Create(MapView* view, ToolSetupData setup);
    UniversalBoxTool(MapView* view, ToolSetupData setup);
    ~UniversalBoxTool() override;

    void Destroy(bool stopAllJobs) override;
    // Can be awaited by the creator in place of the callback, and tells Buy from Closed, which the
    // callback does not.
    Task<Result> WaitDestroyWithResult();

protected:
    void AddAllForms() override;

private:
    static constexpr size_t LongText = 50;
    static constexpr float LongTextWidth = 250;

    void Listen(bool listen) override;
    void SetupFormUniversalBox(UIFormUniversalBox& form);
    Task<> OpenBoxWithoutPreview();
    Task<> TryOpenBox(bool withoutHarvesterSetupAnimation);
    void Fail(const std::string& error);
    void OnClose() { Destroy(false); }
    void OnOpen();
    void OnLoot();
    void OnDroppedCardFragmentItemClickedEventHandler(DroppedCardFragmentViewModelBase& sender);
    void OnItemInfo(UIUniversalBoxItemViewModel& card, ZO_Btn* button);

    // Has to stay above _boxesCountToOpen, which is initialised from it.
    const ToolSetupData _toolSetupData;
    const Ref<UIFormUniversalBoxViewModel> _viewModel;
    // Stands unless an error or a purchase overwrites it.
    Result _result = Result::Closed;
    int32_t _boxesCountToOpen;
};

} // namespace orvanta
