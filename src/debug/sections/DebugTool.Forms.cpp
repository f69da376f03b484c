/*
 * Lists the game's forms in the debug menu so that each can be opened on its own with sample
 * content. Most rows are pairs of a label and a function that makes a tool on the home view, and
 * OpenAtHome runs that function on the click. The tables are split where other rows come between
 * them, so AddFormsMenu fixes the order of the buttons. Rows that need more than a new tool, such
 * as a signal, a notification or a change of map mode, are written out by hand.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "app/signals/AppSignals.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormEngineerConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "debug/screens/SkinsTestTool.h"
#include "debug/screens/TestProgressBarMvvpTool.h"
#include "debug/screens/TestScrollMvvcTool.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "features/profile/DiplomacyRanks.h"
#include "features/settings/PrivacyPolicyHelper.h"
#include "features/skins/CardsHelper.h"
#include "features/story/ComicsHelper.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/world/DialogData.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/InboxMessage.h"
#include "tools/chain/ProjectExtentions.h"
#include "tools/donations/RequestFragmentsTools.h"
#include "tools/friends/FriendsTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/inbox/InboxToolOld.h"
#include "tools/inventory/InventoryTool.h"
#include "tools/inventory/InventoryV2Tool.h"
#include "tools/pass/PassSeasonStartedTool.h"
#include "tools/port/GotNewDipStatusTool.h"
#include "tools/port/OrvantaPortTool.h"
#include "tools/quests/TestEffectsTool.h"
#include "tools/research/EvolutionTool.h"
#include "tools/research/SelectModuleMVVMTool.h"
#include "tools/rewards/OpenObjectEffectTool.h"
#include "tools/roulette/RouletteTool.h"
#include "tools/skins/FragmentsInfoTool.h"
#include "tools/squadevents/TournamentFAQTool.h"
#include "tools/squadwar/SquadWarDamageDoneTool.h"
#include "tools/story/DialogsTool.h"
#include "tools/story/EngineerTool.h"
#include "tools/upgrade/CommandCenterProgressInfoTool.h"
#include "tools/upgrade/ModuleInfoTool.h"
#include "tools/zerg/RuzozInfoTool.h"
#include "tools/zerg/RuzozResourcesTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/story/DialogAvatars.h"
#include "ui/story/EngineerItems.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

// ---- Test data

static std::vector<Ref<DialogData>> TestDialog() {
    constexpr std::string_view russian = "Привет! Меня зовут Джейн! Погнали! Для того, чтобы начать следующий диалог, "
                                         "тапни по любому месту экрана!",
                               english = "Hello! My name is Jane! Tap to start next Dialog!";
    const bool isRussian = Holder::LocaleManager->GetCurrentLocale() == "ru";
    std::vector<Ref<DialogData>> lines;
    for (const char* avatar :
         {"duru_dialog_avatar_halloween", "engineer_dialog_avatar", "female_base_enforcer_dialog_avatar_halloween",
          "male_mad_acolyte_dialog_avatar_halloween", "pumpkin_prophet_masked_dialog_avatar_halloween",
          "pumpkin_prophet_maskless_dialog_avatar_halloween", "seeres_witch_dialog_avatar"}) {
        // Taken before the line is appended, so numbering starts at 1 and ends at 7.
        const size_t number = lines.size() + 1;
        auto line = New<DialogData>();
        line->Avatar = New<SpriteDialogAvatar>("", avatar);
        // Russian lines carry their number in front, as in "1) ...". In English the second and
        // third lines end in 2 and 3, and the other five are all the same text.
        if (isRussian)
            line->SetMessage(Format("{0}) {1}", number, russian));
        else
            line->SetMessage(number == 2 || number == 3 ? Format("{0} {1}", english, number) : std::string(english));
        lines.push_back(line);
    }
    return lines;
}

// What the engineer says in the test row, in Russian as the testers read it.
static constexpr std::string_view releaseNotes =
    "- Ребаланс некоторых боевых единиц\n- Новые испытания на карте космоса\n\n- Исправлены ошибки в отрядах\n"
    "- Ускорена загрузка базы\n\n- Огромное количество мелких доработок";

// Wraps a news card for the engineer's queue. Title, subtitle and text vary by caller, while the
// two labels at the bottom are the same on all cards.
static Ref<EngineerData> TestNews(const AvatarSetup& avatar, std::string title, std::string subtitle,
                                  std::string_view text) {
    using Words = GlobalConstants::FormEngineerConstants;
    auto news = New<EngineerWhatIsNewDeckViewModel>();
    news->Avatar = avatar;
    news->TitleProperty.SetValue(std::move(title));
    news->SubTitleProperty.SetValue(std::move(subtitle));
    news->SetInfoText(std::string(text));
    news->DetailsLabelProperty.SetValue(Words::ReadMoreAtLabel);
    news->ButtonTextProperty.SetValue(Words::ButtonGoLabel);
    return New<EngineerData>(news);
}

// The plain counterpart of TestNews: an avatar and one text, wrapped in the same EngineerData type
// so that both kinds fit in one list.
static Ref<EngineerData> TestMessage(const AvatarSetup& avatar, std::string text) {
    auto message = New<EngineerMessageItemViewModel>();
    message->Avatar = avatar;
    message->MessageProperty.SetValue(std::move(text));
    return New<EngineerData>(message);
}

// Eight entries that mix news and messages and change avatars between them, so one run covers both
// view models, a switch of speaker and long text. The order in the list is part of the test data.
static std::vector<Ref<EngineerData>> TestEngineerMessages() {
    using Words = GlobalConstants::FormEngineerConstants;
    const std::string title = "ТЕСТОВОЕ СООБЩЕИЕ!", subtitle = "ИНФОРМАЦИЯ О ЧЕМ-ТО";
    std::string paragraph;
    // Twelve repeats make a paragraph long enough to wrap over many lines; the last news card uses
    // it.
    for (int32_t index = 0; index < 12; ++index) paragraph += "Это предложение проверяет перенос длинного текста. ";
    return {
        TestNews(Avatars::DuruAvatarSetup, Words::VazidoraDarevodera, Words::UpdateInformation, releaseNotes),
        TestMessage(Avatars::EngineerAvatarSetup, "Это тестовое сообщение инженера №1"),
        TestMessage(Avatars::EngineerAvatarSetup,
                    "Это тестовое сообщение инженера №2. Тесттируем перенос текста на следующую строку."),
        TestMessage(Avatars::DuruAvatarSetup,
                    "Это тестовое сообщение инженера №3. Тесттируем очередь сообщений и их сетап."),
        TestNews(Avatars::EngineerWithoutDroneAvatarSetup, title, subtitle, releaseNotes),
        TestMessage(Avatars::ZergQueenAvatarSetup,
                    "Это тестовое сообщение Vaze №4. Тесттируем очередь сообщений и их сетап."),
        TestMessage(Avatars::DazuAvatarSetup, "Это тестовое сообщение Dazu. Тесттируем очередь сообщений и их сетап."),
        TestNews(Avatars::EngineerWithoutDroneAvatarSetup, title, subtitle, paragraph)};
}

// Sample data for the object presentation: a ruby, two units, a cannon module and a new level.
// Fields that entries have in common are set by the loops between them.
static std::vector<OpenObjectSetupData> TestPresentations() {
    using Upgrade = GlobalConstants::FormBuildingUpgradeConstants;
    // Read once, so that the level in the caption and the one in the description agree.
    const int32_t level = Holder::UserInfo->level;
    // Sized up front, because the entries are filled by index and the loops below take pointers
    // into the vector. Adding an entry means raising the 5.
    std::vector<OpenObjectSetupData> items(5);
    items[0].Renderer3DPathForModel = "Other/Ruby_Blue";
    items[0].UpLabelText = Texts::RubyReceivedTitle;
    // The inner Format makes the "working till" line and the outer one puts it under the ruby
    // text. The deadline is 10000 seconds after server time, a little under three hours ahead.
    items[0].DescriptionText =
        Format("{0}\n{1}", Texts::RubyReceivedLabel.Text(),
               Format(Texts::WorkingTillFormat.Text(), Holder::SyncQueue->ServerTimeSec() + 10000));
    items[0].OptionalButtonText = Texts::ShouldSee;
    // An action that does nothing, so the optional button can be shown and pressed without an
    // effect.
    items[0].OptionalButtonAction = [] {};
    items[0].FallbackTTSCode = "ds_ruby_received_title";
    items[1].Renderer3DPathForModel = "Units/6200_1.1";
    items[1].BottomLabelText = Texts::ReceivedCapital;
    items[2].Renderer3DPathForModel = "Units/6200_2.1";
    items[2].FallbackTTSCode = "11000";
    // Both units share their title and description and differ in model, bottom label and speech
    // code.
    for (OpenObjectSetupData* unit : {&items[1], &items[2]}) {
        unit->UpLabelText = Texts::ReceivedNewUnitCapital;
        unit->DescriptionText = L10N::GetLocalizedL10NInfo("11000");
    }
    items[3].Renderer3DPathForModel = "MapObjects/CCCannonModule_1_forInfo";
    items[3].Renderer3DItemCode = "42001";
    items[3].UpLabelText = Texts::ReceivedNewBuildingCapital;
    items[3].BottomLabelText = Upgrade::InfoCcCannonTitleNewItemText;
    items[3].DescriptionText = Upgrade::InfoCcCannonDescriptionNewItemText;
    items[3].FallbackTTSCode = "fbu_info_cc_cannon_description_new_item";
    // The ruby and the module grow from nothing to full size as they fade in.
    for (OpenObjectSetupData* grown : {&items[0], &items[3]}) {
        grown->FadeInStartScale = 0;
        grown->FadeInCompletedScale = 1;
    }
    items[4].Renderer3DPathForModel = "MapObjects/90107.1";
    items[4].UpLabelText = Texts::NewLevelTitle;
    items[4].BottomLabelText = Format(Texts::LevelFormatCapital.Text(), level);
    items[4].DescriptionText =
        L10N::Format(Texts::NewLevelRestPointsDescription,
                     {std::to_string(ConfigConstants::lvlup_rest_points), std::to_string(level)});
    // Start and end are equal, so the fade-in neither moves nor scales this one: it stays 70 below
    // its anchor at one and a half times its size.
    items[4].FadeInStartAnchoredPosition = items[4].FadeInCompletedAnchoredPosition = Vector2{0, -70};
    items[4].FadeInStartScale = items[4].FadeInCompletedScale = 1.5f;
    items[4].NewLevelData = true;
    items[4].FallbackTTSCode = "ds_new_level_capital";
    return items;
}

// ---- The rows. All tools hang in the chain of the home view, so that something owns them.

using MakeTool = Ref<ToolBase> (*)(MapView* home);
// Make is a bare function pointer, which keeps the tables constant and means that the lambdas in
// them cannot capture. It may return none when the tool cannot be made, as the evolution row does.
struct FormRow {
    std::string_view Label;
    MakeTool Make;
};

// These rows come above the comics and battle result buttons.
static constexpr FormRow beforeResults[] = {
    {"Open tournament FAQ",
     [](MapView* home) -> Ref<ToolBase> { return TournamentFAQTool::Create(home, TournamentFAQTool::Tabs::Rules); }},
    {"OldInventory", [](MapView* home) -> Ref<ToolBase> { return InventoryTool::Create(home); }},
    {"NewInventory", [](MapView* home) -> Ref<ToolBase> { return InventoryV2Tool::Create(home); }},
    {" CommandCenterProgressInfoForm",
     [](MapView* home) -> Ref<ToolBase> { return CommandCenterProgressInfoTool::Create(home); }},
};

// Follows the battle results and the Christmas row. The dialog and presentation data are built
// inside the lambdas, so each click gets new data in the current language and level.
static constexpr FormRow afterResults[] = {
    {"FormDialog", [](MapView* home) -> Ref<ToolBase> { return DialogsTool::Create(home, {.Dialogs = TestDialog()}); }},
    {"FormInboxOld", [](MapView* home) -> Ref<ToolBase> { return InboxToolOld::GetTool(home, {}); }},
    {"FormOrvantaPort", [](MapView* home) -> Ref<ToolBase> { return OrvantaPortTool::Create(home, {}); }},
    {"FormFriends",
     [](MapView* home) -> Ref<ToolBase> { return FriendsTool::Create(home, FriendsTool::TabMode::friends); }},
    {"New Item Form Test",
     [](MapView* home) -> Ref<ToolBase> { return OpenObjectEffectTool::Create(home, TestPresentations()); }},
    {"Donate Request Card Fragments",
     [](MapView* home) -> Ref<ToolBase> { return FactorySlot<RequestDonateCardFragmentsTool>().Create(home); }},
};

// Comes after the settings switch, and the inbox and privacy rows are added behind it. Tools are
// obtained in three ways: by a static Create, through a FactorySlot, or from a factory in Holder.
static constexpr FormRow testForms[] = {
    {"Test MVVM Form", [](MapView* home) -> Ref<ToolBase> { return FactorySlot<TestMvvcTool>().Create(home); }},
    {"FormEvolution",
     [](MapView* home) -> Ref<ToolBase> {
         // The tool needs the building itself, so on a base without an evolution chamber the row
         // gives none.
         return home->EvolutionChamber ? EvolutionTool::Create(home, *home->EvolutionChamber) : nullptr;
     }},
    {"UIFormOrvantaPassStarted",
     [](MapView* home) -> Ref<ToolBase> { return PassSeasonStartedTool::Create(home, {}); }},
    {"FormEngineerTest",
     [](MapView* home) -> Ref<ToolBase> {
         // The messages are made anew on each click.
         return Holder::EngineerToolFactory->Create(home, TestEngineerMessages(), /*modal=*/true,
                                                    /*dontDestroyOnAllDialogsCompleted=*/false);
     }},
    {"Test MVVM Progress bar",
     [](MapView* home) -> Ref<ToolBase> { return FactorySlot<TestProgressBarMvvpTool>().Create(home); }},
    {"Test MVVM Scroll", [](MapView* home) -> Ref<ToolBase> { return FactorySlot<TestScrollMvvcTool>().Create(home); }},
    {"Squad war damage done MVVM Slider bar",
     [](MapView* home) -> Ref<ToolBase> { return Holder::SquadWarDamageDoneToolFactory->Create(home); }},
    {"Embassy Status Form",
     [](MapView* home) -> Ref<ToolBase> {
         return FactorySlot<GotNewDipStatusTool>().Create(home, DiplomacyRanks::GeneralConsul);
     }},
    {"Ruzoz Resources Form",
     [](MapView* home) -> Ref<ToolBase> { return Holder::RuzozResourcesToolFactory->Create(home); }},
    {"Ruzoz Info Tool",
     [](MapView* home) -> Ref<ToolBase> {
         // Opens the information on item 1801 in upgrade mode.
         return RuzozInfoTool::Create(home, {.Code = 1801, .ViewMode = InfoItemData::ViewMode::Upgrade});
     }},
    {"Nucleotids Info Form",
     [](MapView* home) -> Ref<ToolBase> { return FactorySlot<NucleotidsInfoTool>().Create(home); }},
    {"Check Inline Sprites",
     [](MapView* home) -> Ref<ToolBase> { return FactorySlot<TestCheckInlineSpritesTool>().Create(home); }},
};

// Closes the list, after the privacy row.
static constexpr FormRow lastForms[] = {
    {"Roulette Form", [](MapView* home) -> Ref<ToolBase> { return RouletteTool::Create(home, 0); }},
    {"Test Effects Form", [](MapView* home) -> Ref<ToolBase> { return TestEffectsTool::Create(home); }},
};

void DebugTool::AddFormsMenu() {
    constexpr std::string_view menu = DebugMenu::FormsMenu;
    const auto add = [this, menu](const FormRow& row) {
        // Copies the function pointer instead of referring to the row. That matters for the Ruzoz
        // row below, which is a temporary and is gone when the button is clicked.
        AddButton(menu, std::string(row.Label), [this, make = row.Make] { OpenAtHome(make); });
    };
    for (const FormRow& row : beforeResults) add(row);
    AddButton(menu, "ComicsNavigate", [this] {
        // Comics need the home map in particular. With another view, or none, the click does
        // nothing and the menu stays open.
        if (!dynamic_cast<HomeMapView*>(Home())) return;
        CloseForm();
        _services.Get<ComicsHelper>().ShowComics(std::string("Comics/Start/StarterPassComicBook"), {}).Forget();
    });
    // The two switches stand right above the battle results.
    AddSwitch(menu, "Old BattleResultForm", OldBattleResult);
    AddSwitch(menu, "Not Modern Skin Battle Result", OldSkinBattleResult);
    AddBattleResults();
    AddButton(menu, "FormTasks Christmas Mode", [this] {
        CloseForm();
        // The Ref keeps the active tool alive while the quest tool is opened from it.
        const Ref<ToolBase> root = Home() ? Home()->ActiveTool() : nullptr;
        // The quest tool opens from the main builder tool alone. If something else is active, the
        // click just closes the debug form.
        if (auto* tool = dynamic_cast<MainBuilderTool*>(root.get()))
            tool->OpenQuestTool(QuestControlTool::LayoutType::SantaTree, QuestControlTool::OpenModes::Christmas);
    });
    for (const FormRow& row : afterResults) add(row);
    // Raises the signal instead of creating a form, so the form appears through the listeners that
    // serve connection problems elsewhere. The debug form closes after the signal has been fired.
    AddButton(menu, "Connection failed", [this] {
        ShowConnectionProblemFormSignal signal;
        signal.Message = "Test message";
        signal.Title = Texts::Connecting;
        Holder::Signals->Fire(signal);
        CloseForm();
    });
    // A row made in place, as it stands alone between the connection button and the settings
    // switch.
    add({"Select Ruzoz Form",
         [](MapView* home) -> Ref<ToolBase> { return Holder::ZikkuratToolFactory->Create(home); }});
    AddSwitch(menu, "Force Show Old Settings Form", ForceShowOldSettingsForm);
    for (const FormRow& row : testForms) add(row);
    AddFakeInboxMessage();
    AddButton(menu, "Privacy Policy", [this] {
        CloseForm();
        // The stored key goes first, so the notification is made when no earlier acceptance is on
        // record. The key stays deleted even if the player leaves the notification unanswered.
        Holder::StoredPrefsManager->DeleteKey(PrivacyPolicyHelper::AcceptedPrefsKey);
        ProjectExtentions::AddNotification(Home(), Holder::PrivacyPolicyHelper->AsNotification());
    });
    for (const FormRow& row : lastForms) add(row);
}

void DebugTool::AddFakeInboxMessage() {
    // Made once, when the menu is built. The handler shares this one message, so repeated clicks
    // post the same object again.
    const auto message = New<InboxMessage>();
    message->title = "Error";
    message->text = "bla bla bla";
    message->notification_only = true;
    // Although AddFormsMenu calls this method, the button goes to the miscellaneous menu.
    AddButton(DebugMenu::MiscMenu, "Fake inbox message", [message] {
        Holder::MessagesManager->AddInboxMessageNotification(
            {message, InboxMessagePositionType::Top, InboxMessageStyle::Dark});
    });
}

void DebugTool::AddSelectModuleMenu() {
    AddButton(DebugMenu::FormsMenu, "Select Module Menu", [this] {
        OpenAtHome([](MapView* home) -> Ref<ToolBase> {
            // The class to attach to is set and the rest of the input keeps its defaults, so the
            // tool opens as it would for a cannon.
            SelectModuleMVVMTool::ToolInputData input;
            input.AttachTargetClassId = GlobalConstants::ObjectsClassIds::Cannon;
            return SelectModuleMVVMTool::Create(home, std::move(input));
        });
    });
}

void DebugTool::AddModuleInfoForm() {
    AddButton(DebugMenu::FormsMenu, "Module Info Form", [this] {
        constexpr int32_t moduleClass = 29;
        // Asked for on the click, so the row sees the cards known at that moment.
        const std::vector<CardItem> cards = Holder::CardsHelper->GetCards(moduleClass, {}, {}, CardType::module);
        // front() below needs at least one card. With none the click ends here and OpenAtHome is
        // not called.
        if (cards.empty()) return;
        // The lambda refers to the local cards, so it has to run before this handler returns. Copy
        // the list into it if the call is ever put off.
        OpenAtHome(
            [&](MapView* home) -> Ref<ToolBase> { return ModuleInfoTool::Create(home, {.CardItem = cards.front()}); });
    });
}

void DebugTool::AddChangeAsteroidForm() {
    AddButton(DebugMenu::MiscMenu, "Change Asteroid Form", [this] {
        // The mode change is started but not awaited, and the debug form closes right after.
        // Without a home view the click just closes the form.
        if (Home()) Home()->EnterChangeAsteroidMode().Forget();
        CloseForm();
    });
}

} // namespace orvanta
