/*
 * Fills hint bubbles for two objects of the map. Both activators hand a bubble code to their base
 * class, ask it for a bubble through TakeBubble and fill what they get; on null they leave it at
 * that. One does so at each report from a camera, the other once, when it is created.
 */
#include "app/root/AppGlobalState.h"
#include "config/GlobalConstants.h"
#include "config/texts/FormTopConstants.h"
#include "config/texts/PassConstants.h"
#include "features/pass/OrvantaPassHelper.h"
#include "visuals/bubbles/HintBubbleActivator.h"
#include "visuals/bubbles/NameLevelBubble.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/pass/OrvantaPassBubble.h"

namespace orvanta {

class OrvantaPassActivator : public HintBubbleActivator { // The bubble is there while a camera sees the building.
public:
    OrvantaPassActivator() : HintBubbleActivator("orvanta_pass_bubble") {}

    void OnSeenByCamera(bool seen) override {
        using Texts = GlobalConstants::PassConstants;
        const bool isArranging = StaticDependenciesHolder::AppGlobalState->AppState == AppState::BaseEditor;
        // The state is read only when a report comes, so a switch to the editor takes effect here
        // with the next one.
        if (!seen || isArranging) return ReturnBubble(); // The editor has its title there.
        auto* bubble = TakeBubble<OrvantaPassBubble>();
        if (!bubble) return;
        OrvantaPassBubbleData data{.IsGoldenPass = OrvantaPassHelper::GoldenPassBought()};
        data.Title = data.IsGoldenPass ? Texts::SeasonStartedFormTitle : Texts::SeasonStartedFormTitleNoFormat;
        OrvantaPassHelper::FillCurrentLevelProgress(data);
        // The model is complete before the bubble gets the view model, so no half-filled data
        // reaches it.
        const auto viewModel = New<OrvantaPassBubbleViewModel>();
        viewModel->SetModel(data);
        bubble->SetViewModel(viewModel);
    }

    BOOST_DESCRIBE_CLASS(OrvantaPassActivator, (Component), (), (), ())
};

class HallOfFameCupBubbleActivator : public HintBubbleActivator { // It tells visitors what the cup is.
public:
    HallOfFameCupBubbleActivator() : HintBubbleActivator(GlobalConstants::NameLevelBubbleCode) {}

    void OnCreate() override {
        // The state is checked only at creation, so a cup made outside a visit gets no bubble here
        // later.
        if (StaticDependenciesHolder::AppGlobalState->AppState != AppState::Visit) return;
        if (auto* bubble = TakeBubble<NameLevelBubble>())
            bubble->UpdateNameLevel(std::string(GlobalConstants::FormTopConstants::HallOfFameBubbleHintText), 0,
                                    /*showLevel=*/false);
    }

    BOOST_DESCRIBE_CLASS(HallOfFameCupBubbleActivator, (Component), (), (), ())
};

static const AllRegistered<OrvantaPassActivator, HallOfFameCupBubbleActivator> registered;

} // namespace orvanta
