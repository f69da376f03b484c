/*
 * Declares what a caller needs to show a full-screen effect: the types, the contract of an effect
 * component, parameter records, and the controller that joins them. A caller names a type and
 * passes a Setup, which runs only once the effect's object exists and returns the record for it.
 * The record travels as a plain RefCounted, so the effect has to cast it back to the kind it
 * expects. Construct must supply the signal bus before an effect ends, as the end fires a signal
 * through it.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/SceneObject.h"
#include "model/world/Label.h"

namespace orvanta {

class SignalBus;
class SquadInfo;
class Transform;

enum class GuiVfxEffectTypes : int32_t {
    None = 0,
    NewLevel = 1,
    OrvantaPassGetStars = 2,
    OrvantaPassNewLevel = 3,
    ZoCoinsReceived = 4,
    DeduvaReceivedEffect = 5,
    SquadWarResultEffect = 6,
    DiamondPassVfx = 7,
    ShowFameEffect = 8,
    FameResetEffect = 9,
    MicroPassResourceEffect = 10
};
// Reflection knows only the names listed here, so a new type has to be added in both places.
BOOST_DESCRIBE_ENUM(GuiVfxEffectTypes, None, NewLevel, OrvantaPassGetStars, OrvantaPassNewLevel, ZoCoinsReceived,
                    DeduvaReceivedEffect, SquadWarResultEffect, DiamondPassVfx, ShowFameEffect, FameResetEffect,
                    MicroPassResourceEffect)

class IGuiVfxEffect { // a component that plays one effect over the whole screen
public:
    virtual ~IGuiVfxEffect() = default;
    // The effect passes itself to completed, and the controller finds its entry by that pointer.
    virtual void ShowEffect(Ref<RefCounted> parameters, Callback<void(IGuiVfxEffect&)> completed) = 0;
    virtual void StopEffect() = 0; // soon: it still tells when it is over
    virtual bool IsRunning() const = 0;
    virtual Transform* EffectTransform() const = 0;
};

// Plays effects over the interface. Each type has its template, and what it is to show: a record below.
class GuiVfxEffectController : public Component {
public:
    struct EffectInfo {
        GuiVfxEffectTypes effectType{};
        std::string effectPath; // as the object pool knows it: "Effects/<name>"
        BOOST_DESCRIBE_CLASS(EffectInfo, (), (effectType, effectPath), (), ())
    };
    struct ParametersNewLevel : RefCounted {
        int32_t PreviousLevel = 0, NewLevel = 0;
        std::string TopLabelText, BottomLabelText;
    };
    struct ParametersReceiveCurrencyEffect : RefCounted {
        // Optional, so that a missing start can be told from a start of 0.
        std::optional<int32_t> StartCount;
        int32_t Count = 0;
        Vector3 TargetPosition;
        Callback<void()> OnTargetReachedCallback;
    };
    struct ParametersOrvantaPassNewLevel : RefCounted {
        int32_t NewLevel = 0;
        bool ShowPassActivated = false;
        Label Title, PassName, Description;
    };
    struct ParametersSquadWarsResultEffectData : RefCounted {
        bool PlayerVictory = false;
        Ref<SquadInfo> PlayerSquad, EnemySquad;
        Callback<void()> BeforeDoorsOpenedCallback;
        // Defined in the .cpp, where SquadInfo is a complete type; here it is only declared.
        ParametersSquadWarsResultEffectData();
        ~ParametersSquadWarsResultEffectData() override;
    };
    struct ParametersShowFame : RefCounted {
        int32_t OldFame = 0, NewFame = 0;
        Vector3 TargetPosition;
        std::string Title, ButtonText;
    };
    struct ParametersFameReset : RefCounted {
        int32_t OldFame = 0, NewFame = 0;
        std::string Title, NewSeasonTitle, InfoText, ButtonText;
    };
    struct ParametersMicroPassResource : RefCounted {
        struct Item {
            std::string ResourceIconId;
            Label Count;
        };
        std::vector<Item> Items;
        Handle<Transform> Target;
    };
    using Setup = Callback<Ref<RefCounted>(IGuiVfxEffect&)>; // the effect's record

    ~GuiVfxEffectController() override;
    void Construct(SignalBus& signalBus) { _signalBus = &signalBus; }

    // `completed` is called once, also when there is nothing to play.
    void Play(GuiVfxEffectTypes type, Setup setup, Callback<void()> completed = {});
    Task<> Play(GuiVfxEffectTypes type, Setup setup, CancellationToken token, Callback<void()> completed = {});
    // Tells only that a template is listed; its object may still fail to load, and Play then
    // reports completion without showing anything.
    bool SupportsEffect(GuiVfxEffectTypes type) const { return InfoOf(type) != nullptr; }
    bool IsPlaying() const { return _requestingForPlayingCount > 0 || !_playingEffects.empty(); }
    void StopAll();

private:
    struct Playing {
        Handle<SceneObject> Object;
        // Points to a component of Object, so it may be used only while Object is alive; StopAll
        // checks that first.
        IGuiVfxEffect* Effect;
    };
    const EffectInfo* InfoOf(GuiVfxEffectTypes type) const;
    Task<> Start(EffectInfo info, Setup setup, Callback<void()> completed);
    static Task<Handle<SceneObject>> LoadAsyncInternal(std::string path);
    static void DisableEffect(SceneObject* effect);
    void OnCompleted(IGuiVfxEffect& effect);

    // Where a type is listed twice, the first entry wins.
    std::vector<EffectInfo> effects;
    std::vector<Playing> _playingEffects;
    SignalBus* _signalBus = nullptr;
    int32_t _requestingForPlayingCount = 0; // their effects are still on the way
    BOOST_DESCRIBE_CLASS(GuiVfxEffectController, (Component), (), (), (effects))
};

} // namespace orvanta
