#include "app/root/AppGlobalState.h"
#include "config/GlobalConstants.h"
#include "config/texts/FormTopConstants.h"
#include "config/texts/PassConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/pass/OrvantaPassHelper.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/BubbleCanvases.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/bubbles/NameLevelBubble.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/pass/OrvantaPassBubble.h"

namespace orvanta {

class HintBubbleActivator : public Component { // It keeps a bubble over its object.
protected:
    explicit HintBubbleActivator(const char* code) : _code(code) {}

    template <class Widget> Widget* TakeBubble() {
        if (!_bubble)
            _bubble = ObjectsPool::instance().request_obj_instance(_code, "1", GetTransform().Position(), {},
                                                                   ObjectPrefabType::Bubble);
        Widget* widget = _bubble ? _bubble->GetComponent<Widget>() : nullptr;
        if (!widget) {
            zoLog::Error(this, _bubble ? "RequestAndSetupHintBubble() -> _holder == null"
                                       : "RequestAndSetupHintBubble() -> _bubble == null");
            return nullptr;
        }
        StaticDependenciesHolder::BubbleCanvases->AttachBubble(*_bubble, "MainBubbles");
        if (auto* follower = _bubble->GetComponent<BubblesRotation>()) {
            follower->SetObjTransform(&GetTransform());
            follower->AutoScaling = true;
        }
        return widget;
    }

    void ReturnBubble() {
        if (SceneObject* bubble = std::exchange(_bubble, {}).Get())
            ObjectsPool::instance().disable_obj(bubble, _code, "1", ObjectPrefabType::Bubble, /*forceDelete=*/true,
                                                /*dontChangeParent=*/true);
    }

    void OnRemoved() override { ReturnBubble(); }

private:
    const char* _code;
    Handle<SceneObject> _bubble;
};

class OrvantaPassActivator : public HintBubbleActivator { // The bubble is there while a camera sees the building.
public:
    OrvantaPassActivator() : HintBubbleActivator("orvanta_pass_bubble") {}

    void OnSeenByCamera(bool seen) override {
        using Texts = GlobalConstants::PassConstants;
        if (!seen) return ReturnBubble();
        auto* bubble = TakeBubble<OrvantaPassBubble>();
        if (!bubble) return;
        OrvantaPassBubbleData data{.IsGoldenPass = OrvantaPassHelper::GoldenPassBought()};
        data.Title = data.IsGoldenPass ? Texts::SeasonStartedFormTitle : Texts::SeasonStartedFormTitleNoFormat;
        OrvantaPassHelper::FillCurrentLevelProgress(data);
        const auto viewModel = New<OrvantaPassBubbleViewModel>();
        viewModel->SetModel(data);
        bubble->SetViewModel(viewModel);
    }

    BOOST_DESCRIBE_CLASS(OrvantaPassActivator, (Component), (), (), ())
};

class HallOfFameCupBubbleActivator : public HintBubbleActivator { // It tells visitors what the cup is.
public:
    HallOfFameCupBubbleActivator() : HintBubbleActivator("800003") {}

    void OnCreate() override {
        if (StaticDependenciesHolder::AppGlobalState->AppState != AppState::Visit) return;
        if (auto* bubble = TakeBubble<NameLevelBubble>())
            bubble->UpdateNameLevel(std::string(GlobalConstants::FormTopConstants::HallOfFameBubbleHintText), 0,
                                    /*showLevel=*/false);
    }

    BOOST_DESCRIBE_CLASS(HallOfFameCupBubbleActivator, (Component), (), (), ())
};

static const AllRegistered<OrvantaPassActivator, HallOfFameCupBubbleActivator> registered;

} // namespace orvanta
