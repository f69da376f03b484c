#pragma once

#include "model/world/DialogData.h"
#include "model/world/Label.h"
#include "scripting/steps/PointerControls.h"
#include "scripting/steps/StepParts.h"
#include "scripting/tutorial/DemoReplayData.h"
#include "ui/story/DialogAvatars.h"

namespace orvanta {

class ChangeValue;
class Changes;

// Each of these records is one part of a step, as scripts write it; ToolBase's gate, touches and tools do the work.

struct LuaTutorialExecute { // a function of the scripts, and what it is given
    std::string Function;
    Ref<Dictionary> Params;
    template <class T> std::optional<T> Call(const ChangeValue& change) const;
    BOOST_DESCRIBE_CLASS(LuaTutorialExecute, (), (Function, Params), (), ())
};

struct SptiteAvatarData {
    std::string Code;
    std::optional<Label> Title;
    BOOST_DESCRIBE_CLASS(SptiteAvatarData, (), (Code, Title), (), ())
};

struct LuaMessage { // a line of an adviser
    AvatarType Avatar = AvatarType::None;
    Ref<CustomDialogAvatar> CustomAvatar;
    std::optional<SptiteAvatarData> SpriteAvatar;
    std::optional<Label> Message, BottomText;
    DialogData::AlignmentStyle Alignment = DialogData::AlignmentStyle::Bottom;
    bool BlockTouch = true; // stays until it is tapped; else any touch ends it
    bool Blur = false, AddAsFirst = false;
    float BacklayerAlpha = 0;
    std::optional<float> ShowMaxDuration; // seconds, after which it goes by itself

    Ref<DialogData> Convert() const;
    Ref<IDialogAvatar> GetAvatar() const;
    BOOST_DESCRIBE_CLASS(LuaMessage, (),
                         (Avatar, CustomAvatar, SpriteAvatar, Message, BottomText, Alignment, BlockTouch, Blur,
                          AddAsFirst, BacklayerAlpha, ShowMaxDuration),
                         (), ())
};

struct LuaCameraFocus : CameraFocusBase {
    std::string Target;
    bool Persistent = false; // The player can't drag it away.
    float SearchTimeout = 2;
    BOOST_DESCRIBE_CLASS(LuaCameraFocus, (CameraFocusBase), (Target, Persistent, SearchTimeout), (), ())
};

struct LuaTutorialScrollTo {
    std::string Target; // "any.Form.Item"
    bool Smooth = false;
    BOOST_DESCRIBE_CLASS(LuaTutorialScrollTo, (), (Target, Smooth), (), ())
};

struct TutorialOpenBox {
    std::string BoxId;
    BOOST_DESCRIBE_CLASS(TutorialOpenBox, (), (BoxId), (), ())
};

struct LockTouches {
    bool Value = false;
    std::optional<float> Duration; // seconds; without it, until somebody unlocks
    BOOST_DESCRIBE_CLASS(LockTouches, (), (Value, Duration), (), ())
};

class StepFinishCondition : public ITutorialStepComponent { // The step lasts until the battle begins, or ends.
public:
    enum class Type : int32_t { BattleStarted = 0, BattleFinished = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(Type, BattleStarted, BattleFinished)
    struct Data {
        StepFinishCondition::Type Type = StepFinishCondition::Type::BattleStarted;
        BOOST_DESCRIBE_CLASS(Data, (), (Type), (), ())
    };
    explicit StepFinishCondition(const Data& data) : _condition(GetConfitionByType(data.Type)) {}
    static Ref<ICompleteCondition> GetConfitionByType(Type type); // none for an unknown one
    Task<bool> Run(CancellationToken cancellationToken) override;

private:
    const Ref<ICompleteCondition> _condition;
};

namespace StepComponents {
using Part = Ref<ITutorialStepComponent>;
Part ShowMessage(LuaMessage message);
Part FocusCamera(LuaCameraFocus focus);
Part ScrollTo(LuaTutorialScrollTo scroll);
Part OpenBox(TutorialOpenBox box);
Part Execute(LuaTutorialExecute call);
Part SetAllowedForms(std::vector<std::string> forms);
Part ShowDemoReplay(DemoReplayData data);
Part OfferSkip();
Part SetTouches(LockTouches lock);
} // namespace StepComponents

namespace StepConditions {
Ref<ICompleteCondition> Endless();                             // until its step ends
Ref<ICompleteCondition> WorldChange(LuaTutorialExecute asked); // until the script says so of a change
Ref<IPointerLabel> Label(LuaTutorialExecute asked, std::optional<orvanta::Label> startValue);
} // namespace StepConditions

} // namespace orvanta
