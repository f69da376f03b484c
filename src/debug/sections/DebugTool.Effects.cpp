/*
 * Plays interface effects from the debug menu with sample values. Most rows go through Play, which
 * gives the effect controller a function that creates and fills the parameter record, and a second
 * one that logs completion. Effects aimed at a home screen form look it up through HomeForm and
 * hold it by handle or test the result, because the record is filled by a callback. The last two
 * rows fire currency signals instead and leave the effect to whoever listens.
 */
#include "debug/console/DebugTool.h"
#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "localisation/L10N.h"
#include "net/messages/SquadBadge.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadInfo.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/squadevents/TournamentFAQTool.h"
#include "ui/hud/HudButtons.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/micropass/UIFormMicroPassButton.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/text/ZoText.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Effects = GuiVfxEffectController;

// Callers name Record themselves, which lets their lambdas convert to the std::function parameter.
// fill is copied into setUp, so whatever it captures must remain valid until the controller calls
// it.
template <class Record>
static void Play(GuiVfxEffectTypes type, std::string completed, std::function<void(Record&)> fill) {
    const auto setUp = [fill](IGuiVfxEffect&) -> Ref<RefCounted> {
        // A new record for each call, so plays do not share parameters.
        auto record = New<Record>();
        fill(*record);
        return record;
    };
    Holder::GUIVfxEffectController->Play(type, setUp, [completed] { zoLog::Warn("DebugTool", completed); });
}

// A form of the home screen; none elsewhere.
template <class Form> static Form* HomeForm() {
    const MapView* home = Holder::AppViews->CityMapView();
    const Ref<ToolBase> tool = home ? home->ActiveTool() : nullptr;
    // Null when the active tool is of another type, and also when there is none, as dynamic_cast
    // passes null through.
    const auto* root = dynamic_cast<MainBuilderTool*>(tool.get());
    return root ? root->template GetForm<Form>() : nullptr;
}

// count must not exceed the nine entries of the table, because first(count) needs that many. The
// loop in AddEffects runs from 1 to 9; a longer loop needs more entries here.
static void PlayMicroPassResources(size_t count) {
    static constexpr std::pair<std::string_view, int32_t> resources[] = {{"ui_micropass_china_flashlight", 5},
                                                                         {"ui_micropass_blueprint", 10},
                                                                         {"ui_micropass_platinum", 7},
                                                                         {"ui_micropass_uni_pass_curr", 7},
                                                                         {"ui_micropass_greenhat", 10},
                                                                         {"ui_micropass_candykey", 2},
                                                                         {"ui_micropass_cake", 2},
                                                                         {"ui_micropass_pirate_coin", 1},
                                                                         {"ui_micropass_pumpkin", 10}};
    using Record = Effects::ParametersMicroPassResource;
    Play<Record>(GuiVfxEffectTypes::MicroPassResourceEffect, "MicroPass Resource Effect completed",
                 [count](Record& record) {
                     // Takes entries from the front: a count of 2 gives the flashlight with "X5"
                     // and the blueprint with "X10".
                     for (const auto& [icon, amount] : std::span(resources).first(count))
                         record.Items.push_back({std::string(icon), {.Value = Format("X{0}", amount)}});
                     // Searched for while the record is being filled, not on the click. Without
                     // the button Target keeps its default and the effect still plays.
                     if (auto* button = HomeForm<UIFormMicroPassButton>()) record.Target = &button->GetTransform();
                 });
}

static void PlayNewLevel() {
    using Texts = GlobalConstants::DialogStrings;
    using Record = Effects::ParametersNewLevel;
    Play<Record>(GuiVfxEffectTypes::NewLevel, "New Level Effect completed", [](Record& record) {
        record.PreviousLevel = 9;
        record.NewLevel = 10;
        record.TopLabelText = Texts::NewLevelCapital;
        // The description takes the rest points from the configuration first and the new level,
        // 10, second.
        record.BottomLabelText =
            L10N::Format(Texts::NewLevelRestPointsDescription,
                         {std::to_string(ConfigConstants::lvlup_rest_points), std::to_string(record.NewLevel)});
    });
}

static void PlayFame(UIFormPlayer& player) {
    using Record = Effects::ParametersShowFame;
    // The handle does not rely on the form still being there: fill tests it and leaves
    // TargetPosition alone if the form has gone.
    Play<Record>(GuiVfxEffectTypes::ShowFameEffect, "New Fame Effect completed",
                 [form = Handle(&player)](Record& record) {
                     // A gain of 20, from 100 to 120, where the reset effect below shows a drop.
                     record.OldFame = 100;
                     record.NewFame = 120;
                     if (form) record.TargetPosition = form->FameCounterDefault->GetTransform().Position();
                     // Fixed Russian text, so this title does not follow the chosen language.
                     record.Title = "Результат сезона №1";
                     record.ButtonText = GlobalConstants::DialogStrings::Ok;
                 });
}

static void PlayFameReset() {
    using Record = Effects::ParametersFameReset;
    Play<Record>(GuiVfxEffectTypes::FameResetEffect, "Fame Reset Effect completed", [](Record& record) {
        // Fame falls from 200 to 120 here, so old and new must not be swapped.
        record.OldFame = 200;
        record.NewFame = 120;
        record.Title = L10N::GetLocalizedL10NInfo("fame_v2_effect_season_resault");
        record.NewSeasonTitle = L10N::GetLocalizedL10NInfo("fame_v2_effect_new_season");
        record.ButtonText = L10N::GetLocalizedL10NInfo("fame_v2_effect_ok_button");
        record.InfoText = L10N::GetLocalizedL10NInfo("fame_v2_effect_season_desc");
    });
}

static void PlayPassStars(UIFormOrvantaPassButton& button) {
    using Record = Effects::ParametersReceiveCurrencyEffect;
    // Same handling as in PlayFame: a handle that is tested when the record is filled.
    Play<Record>(GuiVfxEffectTypes::OrvantaPassGetStars, "Orvanta Pass Stars Received Effect completed",
                 [form = Handle(&button)](Record& record) {
                     record.Count = 10;
                     if (form) record.TargetPosition = form->GetStarsReceivedEffectTargetPosition();
                 });
}

// Makes a squad with just the two things set here, a name and a badge picture; the other fields
// keep their defaults.
static Ref<SquadInfo> Squad(std::string name, std::string picture) {
    SquadBadge badge;
    badge.Image = std::move(picture);
    auto squad = New<SquadInfo>();
    squad->name = std::move(name);
    squad->badge = New<Badge>(badge);
    return squad;
}

static void PlaySquadWarResult(const Callback<void()>& beforeDoorsOpen) {
    using Record = Effects::ParametersSquadWarsResultEffectData;
    Play<Record>(GuiVfxEffectTypes::SquadWarResultEffect, "Squad war result effect completed",
                 [beforeDoorsOpen](Record& record) {
                     record.PlayerVictory = true;
                     record.PlayerSquad = Squad("PlayerName", "image_2");
                     record.EnemySquad = Squad("EnemyName", "image_5");
                     record.BeforeDoorsOpenedCallback = beforeDoorsOpen;
                 });
}

void DebugTool::AddEffects() {
    constexpr std::string_view menu = DebugMenu::MiscBatteryMenu;
    for (size_t count = 1; count <= 9; ++count) {
        // The first row carries no number, the others end in 2 to 9. The count is captured by
        // value, so each button keeps its own.
        AddButton(menu, count == 1 ? "MicroPass Resource Effect" : Format("MicroPass Resource Effect {0}", count),
                  [this, count] {
                      CloseForm();
                      PlayMicroPassResources(count);
                  });
    }
    AddButton(menu, "New Level Effect", [] { PlayNewLevel(); });
    AddButton(menu, "New Fame Effect", [this] {
        // Looked up before the debug form closes. Away from the home screen the click does nothing
        // and the menu stays open.
        UIFormPlayer* player = HomeForm<UIFormPlayer>();
        if (!player) return;
        CloseForm();
        PlayFame(*player);
    });
    AddButton(menu, "Fame Reset Effect", [this] {
        CloseForm();
        PlayFameReset();
    });
    // Shared guard for three rows: the pass button must be on the home screen, then the debug form
    // closes, then play runs. Two of the three effects ignore the button they receive, yet they
    // too do nothing without it.
    const auto addForPass = [this, menu](std::string label, std::function<void(UIFormOrvantaPassButton&)> play) {
        AddButton(menu, std::move(label), [this, play] {
            UIFormOrvantaPassButton* button = HomeForm<UIFormOrvantaPassButton>();
            if (!button) return;
            CloseForm();
            play(*button);
        });
    };
    addForPass("Orvanta Pass Stars Received Effect", &PlayPassStars);
    addForPass("Orvanta Pass New Level Received Effect", [](UIFormOrvantaPassButton&) {
        using Record = Effects::ParametersOrvantaPassNewLevel;
        Play<Record>(GuiVfxEffectTypes::OrvantaPassNewLevel, "Orvanta Pass New Level Received Effect completed",
                     [](Record& record) { record.NewLevel = 10; });
    });
    addForPass("Squad war result effect", [this](UIFormOrvantaPassButton&) {
        // Owned ties the callback to this tool, since it is kept in the record and called later.
        // It opens the tournament FAQ on its rules tab.
        PlaySquadWarResult(Owned(this, [this] {
            OpenAtHome([](MapView* view) -> Ref<ToolBase> {
                return TournamentFAQTool::Create(view, TournamentFAQTool::Tabs::Rules);
            });
        }));
    });
    AddButton(menu, "Zo Coins Received Effect", [this] {
        CloseForm();
        // Goes through the signal bus with an amount of 100, so the effect depends on the
        // listeners of this signal, not on a record built here.
        Holder::Signals->Fire(ZoCoinsReceivedSignal{100});
    });
    AddButton(menu, "Deduva Received Effect", [this] {
        CloseForm();
        Holder::Signals->Fire(DeduvaReceivedSignal{100});
    });
}

} // namespace orvanta
