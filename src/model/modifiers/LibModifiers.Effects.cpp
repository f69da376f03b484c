// Effects outside the world: statistics, accounts, push tokens, donations. They happen once, in the real run, unless a
// line says otherwise.

#include "model/modifiers/LibModifiers.h"
#include "app/root/App.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Strings.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/social/SocialConnectionHelper.h"
#include "platform/social/SocialHelpers.h"
#include "platform/statistics/Stat.h"
#include "platform/statistics/StatSender.h"

namespace orvanta {

using namespace rules;

// Passes commands on to services that live beside the world: statistics, achievements, logins,
// messages, pushes, and the donation helpers. Since a command can be tried before it is run for
// real, most methods ask IsDryRun first and answer null in a trial. In the real run the donation
// methods return whatever their helper returns, so a helper's error becomes the modifier's error,
// and a trial cannot foresee it. The platform getters only write a variable to the command and
// therefore work in both runs.
static bool IsDryRun() {
    return StaticDependenciesHolder::LibModel->DryMode;
}

Ref<Dictionary> LibModifiers::stats(Dictionary& params, Dictionary&, const Dictionary*) {
    if (IsDryRun()) {
        return nullptr;
    }
    // Anything that is not text counts as an empty string here, so a badly typed field does not
    // stop the statistic from being sent.
    const auto text = [&params](std::string_view key) {
        const std::string* found = params[key].AsText();
        return found != nullptr ? *found : std::string();
    };
    Stat stat{text("section"), text("type"), text("subtype"), text("name"), Int(params, "v", 0)};
    // Data is assigned only when it came as text; otherwise the Stat keeps its initial value,
    // which need not be the same as an empty text.
    if (params["data"].AsText() != nullptr) {
        stat.Data = text("data");
    }
    std::vector<StatFlag> flags;
    // The flags come as one text separated by commas. Empty pieces, as in "a,,b" or with no flags
    // at all, are skipped.
    for (const std::string& name : Strings::Split(TextIn(params, "flags", ""), ',')) {
        if (name.empty()) {
            continue;
        }
        // One unknown flag costs only itself: it is logged, and the remaining flags and the
        // statistic still go out.
        try {
            flags.push_back(Stat::FlagNamed(name));
        } catch (...) {
            zoLog::Error("Error casting flag: " + name, std::current_exception());
        }
    }
    // Without a single valid flag the Stat keeps the flags it was created with instead of getting
    // an empty list.
    if (!flags.empty()) {
        stat.Flags = flags;
    }
    StaticDependenciesHolder::StatSender->SendOne(stat);
    return nullptr;
}

// Also in a dry run. One token for each platform; none of them ever reaches the log.
Ref<Dictionary> LibModifiers::save_social_tokens(Dictionary&, Dictionary& cmd, const Dictionary*) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    // Decides only whether the removal below is recorded; the tokens themselves are saved either
    // way.
    const bool recordRemoval = Int(cmd, "make_changes", 0) == 1;
    for (const std::string platform : {"ios", "android", "fb", "amazon", "wp8", "steam", "macos"}) {
        // Read from the command, not from the parameters, under names such as "ios_token". A
        // platform without a token is passed over, so the token stored for it earlier stays.
        const std::string token = TextIn(cmd, platform + "_token", "");
        if (token.empty()) {
            continue;
        }
        zoLog::Debug(this, "Sending " + platform + " ");
        // The token is the key of the entry and 1 its value, so a new token would not replace the
        // old one by itself. Removing the platform's entry first is what leaves a single token.
        model.RemoveKey("tokens", platform, "", recordRemoval);
        model.Set(WorldSections::Tokens, platform, token, 1);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::post_achievement(Dictionary&, Dictionary& cmd, const Dictionary*) {
    if (!IsDryRun()) {
        // Nobody waits for the report: the command goes on at once, and how the report ends does
        // not change its result.
        StaticDependenciesHolder::SocialHelpers->ReportAchievement(Int(cmd, "quest_id")).Forget();
    }
    return nullptr;
}

// Starts the connection and returns null right away, so the command succeeds whether or not the
// login does.
Ref<Dictionary> LibModifiers::fb_login(Dictionary&, Dictionary&, const Dictionary*) {
    if (!IsDryRun()) {
        StaticDependenciesHolder::SocialConnectionHelper->ConnectToFacebookWithoutDialog();
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::gc_login(Dictionary&, Dictionary&, const Dictionary*) {
    if (!IsDryRun()) {
        StaticDependenciesHolder::SocialConnectionHelper->ConnectToGCWithoutDialog();
    }
    return nullptr;
}

// Shares the whole path of gc_login, including its test for a dry run.
Ref<Dictionary> LibModifiers::gps_login(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    return gc_login(params, cmd, item);
}

Ref<Dictionary> LibModifiers::show_message(Dictionary& params, Dictionary&, const Dictionary*) {
    if (!IsDryRun()) {
        // The processor gets a pointer to the parameters themselves, not a copy made here.
        StaticDependenciesHolder::LibProcessor->AddMessage(&params);
    }
    return nullptr;
}

// Only in a dry run: the processor registers what the trial has queued.
Ref<Dictionary> LibModifiers::register_push(Dictionary& params, Dictionary&, const Dictionary*) {
    if (IsDryRun()) {
        StaticDependenciesHolder::LibProcessor->RegisterPush(&params);
    }
    return nullptr;
}

// The opposite condition to register_push: a trial may queue pushes but must not take back any.
Ref<Dictionary> LibModifiers::reset_push(Dictionary& params, Dictionary&, const Dictionary*) {
    if (!IsDryRun()) {
        StaticDependenciesHolder::LibProcessor->ResetPush(&params);
    }
    return nullptr;
}

// Stores the platform as the number of its enum, so the configuration that compares it depends on
// the order of that enum.
Ref<Dictionary> LibModifiers::get_client_platform(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    cmd.Set(TextIn(params, "name"), static_cast<int32_t>(PlatformHelper::currentPlatform()));
    return nullptr;
}

Ref<Dictionary> LibModifiers::get_client_analytics_platform(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    // Asks the App, not PlatformHelper as get_client_platform does, so the two variables are
    // separate numbers and should not be compared with each other.
    cmd.Set(TextIn(params, "name"), static_cast<int32_t>(StaticDependenciesHolder::App->AnalyticsPlatform()));
    return nullptr;
}

// The short texts are section names for the online state. This call and the ones below for
// requests and removal have to agree on them, or donations would be written in one place and
// looked for in another.
Ref<Dictionary> LibModifiers::donate_to_recipient(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return IsDryRun() ? nullptr
                      : OnlineStateManager::Instance().DonateToRecipientHelper(params, cmd, "dnts", "dntu", "dntus");
}

// The same helper as for the squad, with sections of its own, so that war donations and ordinary
// ones do not mix.
Ref<Dictionary> LibModifiers::donate_to_recipient_to_squad_war(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return IsDryRun() ? nullptr
                      : OnlineStateManager::Instance().DonateToRecipientHelper(params, cmd, "dntws", "dntwu", "");
}

// Works on "dntu", the section that donate_to_recipient also passes to its helper.
Ref<Dictionary> LibModifiers::remove_units_from_online_squad(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return IsDryRun() ? nullptr
                      : OnlineStateManager::Instance().RemoveUnitsFromSquadHelper(params, cmd, "", "dntu", "");
}

// The counterpart of donate_to_recipient_to_squad_war: both name "dntws" and "dntwu".
Ref<Dictionary> LibModifiers::remove_units_from_online_squadwar(Dictionary& params, Dictionary& cmd,
                                                                const Dictionary*) {
    return IsDryRun() ? nullptr
                      : OnlineStateManager::Instance().RemoveUnitsFromSquadHelper(params, cmd, "dntws", "dntwu", "");
}

Ref<Dictionary> LibModifiers::sfs_create_request(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    // Uses the sections "dnts" and "dntus" of donate_to_recipient, so a change of either name must
    // be made in both methods.
    return IsDryRun() ? nullptr : OnlineStateManager::Instance().UpdateDonateRequest(params, cmd, "dnts", "dntus");
}

Ref<Dictionary> LibModifiers::donate_card_ov(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return IsDryRun() ? nullptr : FragmentsDonateHelper::DonateCard(params, cmd, "my_donated_cards");
}

Ref<Dictionary> LibModifiers::donate_daily_limit_update(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return IsDryRun() ? nullptr : FragmentsDonateHelper::UpdateDailyDonateLimit(params, cmd);
}

// Cards have sections of their own, all with a leading "c". Mind the order of the arguments:
// "cdntus" comes before "cdnts" here, while sfs_create_request passes its pair the other way
// round.
Ref<Dictionary> LibModifiers::sfs_create_fragment_request(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return IsDryRun() ? nullptr : FragmentsDonateHelper::UpdateDonateRequest(params, cmd, "cdntus", "cdnts");
}

// Brings cards from the online state into the world. A trial skips it, so later modifiers of the
// same trial do not see those cards.
Ref<Dictionary> LibModifiers::transfer_cards_from_online_ov(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return IsDryRun() ? nullptr : FragmentsDonateHelper::TransferCardsFromOnlineToWorld(params, cmd, "cdntu");
}

// The three methods for special events take their section names from constants of
// SpecialEventsHelper, which keeps the names in one place.
Ref<Dictionary> LibModifiers::donate_special_event_resource(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    return IsDryRun() ? nullptr
                      : SpecialEventsHelper::DonateSpecialEventResource(
                            params, cmd, SpecialEventsHelper::DONATED_SPECIAL_EVENT_RESOURCES);
}

Ref<Dictionary> LibModifiers::sfs_create_special_event_resource_request(Dictionary& params, Dictionary& cmd,
                                                                        const Dictionary*) {
    return IsDryRun() ? nullptr
                      : SpecialEventsHelper::UpdateDonateRequest(params, cmd, SpecialEventsHelper::DONORS_SECTION,
                                                                 SpecialEventsHelper::LIMITS_SECTION);
}

// The counterpart of transfer_cards_from_online_ov for the resources of special events, with the
// same rule that a trial moves nothing.
Ref<Dictionary> LibModifiers::transfer_special_event_resources_from_online(Dictionary& params, Dictionary& cmd,
                                                                           const Dictionary*) {
    return IsDryRun() ? nullptr
                      : SpecialEventsHelper::TransferSpecialEventResourcesFromOnline(
                            params, cmd, SpecialEventsHelper::UNITS_SECTION);
}

} // namespace orvanta
