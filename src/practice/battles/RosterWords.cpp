/*
 * Gives scripts functions that fill a test battle with a whole roster or a single unit, and hand
 * out the log afterwards. They are registered through the constant at the end, and look up the
 * view and the model only when called. A muster begins the battle, then reads the first levels of
 * units, specials and cards from the configuration and places them by draws from one seeded
 * generator. The order of reading is therefore part of the result: an extra draw shifts all later
 * arrivals.
 */
#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "battle/ai/GameObjectState.h"
#include "battle/heroes/Hero.h"
#include "battle/perks/HeroPerk.h"
#include "battle/projectiles/Bullet.h"
#include "battle/results/BattleLogBuilder.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/MersenneTwister.h"
#include "engine/base/ClassInfo.h"
#include "engine/outside/ScriptHost.h"
#include "model/world/LibModel.h"
#include "practice/journey/JourneyWords.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

namespace {

void Cast(BattleMapView& view, Unit& hero, const JoiningUnit& arrival) {
    // The perk starts at the hero's own cell, 1500 after him on the battle's clock.
    const JoiningUnit cast{.unitCode = hero.PerkCode(),
                           .deployTime = arrival.deployTime + 1500,
                           .pos = arrival.pos,
                           .defaultPos = arrival.pos,
                           .setState = true,
                           .heroPerk = true};
    // The perk is used without a check, so PerkCode() must name a unit whose class is a HeroPerk.
    // It keeps a plain pointer to the hero.
    As<HeroPerk>(view.AddUnitToBattle(cast))->PerkHero = &hero;
}

// It begins a test battle, and lets one of every class in the configuration join it on both sides. The seed decides
// their times and cells.
class Muster {
public:
    explicit Muster(int32_t seed) : _view(*StaticDependenciesHolder::AppViews->BattleMapView()), _random(seed) {
        StaticDependenciesHolder::LibModel->TestBattle = true;
        // This must come before anybody is added, since Arrival counts its times from
        // BattleStartedTime().
        _view.BeginBattle();
        for (const char* section : {"units", "units_specials"}) {
            for (const Dictionary* item : FirstLevels(section)) AddUnits(*item);
        }
        for (const Dictionary* card : FirstLevels("cards")) AddHeroes(*card);
    }

private:
    static int32_t Read(const Dictionary& item, std::string_view key) {
        return DictionaryUtils::GetIntOrDefault(&item, key, 0);
    }

    static std::vector<const Dictionary*> FirstLevels(std::string_view section) {
        // Sorted by number, so that the draws fall to the same classes in whatever order the
        // dictionary gives them.
        std::map<int32_t, const Dictionary*> byCode;
        for (const auto& [code, item] :
             *(*StaticDependenciesHolder::ConfigQueryHelpers->GetConfigs())[section].AsDictionary()) {
            if (Read(*item.AsDictionary(), "level") == 1) byCode[std::stoi(std::string(code))] = item.AsDictionary();
        }
        std::vector<const Dictionary*> items;
        for (const auto& [code, item] : byCode) items.push_back(item);
        return items;
    }

    template <class T> static bool Makes(const Dictionary& item) {
        return ClassInfo::Named(item["battle_class_name"].ToText())->IsA(ClassInfo::Of<T>());
    }

    JoiningUnit Arrival(int32_t code, bool defends, int32_t row) {
        // Row -21 gives y = -21 or 21 - 2 = 19, and row -19 gives -19 or 17. So attackers start
        // two cells further out than defenders on either side.
        Int2 cell(_random.Next(-15, 15), _random.Next(2) == 0 ? row : -row - 2); // They come from all four sides.
        // Swapped, the row becomes a column, which adds the other two sides.
        if (_random.Next(2) == 0) std::swap(cell.x, cell.y);
        return {.unitCode = code,
                .deployTime = _view.BattleStartedTime() + _random.Next(100, 90000),
                .pos = cell,
                .defaultPos = cell,
                .summonedUnit = defends,
                .defenderUnit = defends,
                .setState = true,
                .deployIgnore = defends};
    }

    // Bullets come with their shooters, and what the ship casts serves only the attack.
    void AddUnits(const Dictionary& item) {
        const int32_t code = Read(item, "code");
        // Classes derived from Bullet are left out too, but a Drone only by its exact name.
        if (Makes<Bullet>(item) || item["battle_class_name"].ToText() == "Drone") return;
        if (Makes<Perk>(item)) {
            // Perks join the attack alone, and their row is drawn as well, so they land at varying
            // depths instead of on the outer line.
            _view.AddUnitToBattle(Arrival(code, /*defends=*/false, _random.Next(-20, -5)));
            return;
        }
        _view.AddUnitToBattle(Arrival(code, /*defends=*/false, -21));
        _view.AddUnitToBattle(Arrival(code, /*defends=*/true, -19));
    }

    // The values of a hero are kept by his code, so each skin is worn by another level.
    void AddHeroes(const Dictionary& card) {
        const int32_t heroClass = Read(card, "hero_class_id");
        if (heroClass == 0) return;
        // Counts up within each hero class: for class 6100 the first card gets code 6101 and the
        // second 6102. Both sides then use the same code and skin.
        const int32_t code = heroClass + ++_levels[heroClass];
        for (const bool defends : {false, true}) {
            JoiningUnit arrival = Arrival(code, defends, defends ? -19 : -21);
            arrival.isHero = true;
            arrival.skinClass = Read(card, "class_id");
            arrival.skinCode = Read(card, "code");
            const Ref<Unit> hero = _view.AddUnitToBattle(arrival);
            // This precedes Cast, which reads the hero's PerkCode(); Join keeps the same order.
            hero->SetDeployedUnitCode();
            if (defends) continue; // He casts by himself.
            Cast(_view, *hero, arrival);
            // That is 3500 after his perk has been cast.
            SendAgainstCenter(*As<Hero>(hero), arrival.deployTime + 5000);
        }
    }

    void SendAgainstCenter(Hero& hero, int64_t time) {
        // The control perk is read from the hero himself and aimed at the command center, so the
        // battle must have one. Nobody looks at the result.
        DeployHeroControlResult result{};
        _view.DeployHeroControlPerk(hero.GetBuffedProperty("control_perk_code"), &hero, time,
                                    _view.CommandCenter->ObjectId(), result);
    }

    BattleMapView& _view;
    MersenneTwister _random;
    std::map<int32_t, int32_t> _levels;
};

// One more for the battle on the screen, to be looked at. A hero may wear a skin.
void Join(int32_t code, int32_t x, int32_t y, bool defends, int32_t skin) {
    BattleMapView& view = *StaticDependenciesHolder::AppViews->BattleMapView();
    StaticDependenciesHolder::LibModel->TestBattle = true;
    // A start time of 0 means that no battle has begun. A running one, such as a muster, is joined
    // and not begun again.
    if (view.BattleStartedTime() == 0) view.BeginBattle();
    // Skin 12 gives skin class 12 and skin code 12 * 100 + 1 = 1201. Skin 0 gives a plain unit,
    // which needs no further steps below.
    const JoiningUnit arrival{.unitCode = code,
                              .deployTime = GameObjectState::Now() + 100,
                              .pos = {x, y},
                              .defaultPos = {x, y},
                              .summonedUnit = defends,
                              .defenderUnit = defends,
                              .setState = true,
                              .deployIgnore = defends,
                              .isHero = skin > 0,
                              .skinClass = skin,
                              .skinCode = skin * 100 + 1};
    const Ref<Unit> unit = view.AddUnitToBattle(arrival);
    if (skin == 0) return;
    unit->SetDeployedUnitCode();
    if (!defends) Cast(view, *unit, arrival);
}

const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("join_battle", &Join);
    // A test battle is replayed as soon as it ends, so its log is kept here.
    const auto log = std::make_shared<std::string>();
    script.SetFunction("muster_whole_roster", [log](int32_t seed) {
        // Emptied first, because the handler below writes only into an empty log: the first end is
        // kept, and that of the replay does not replace it.
        log->clear();
        // Needed only while it fills the battle; whatever it has added stays with the view.
        Muster muster(seed);
        StaticDependenciesHolder::AppViews->BattleMapView()->BattleEnd.Add([log] {
            if (log->empty()) *log = BattleLogBuilder::Instance().ToString();
        });
    });
    // The server's next response shows them again.
    script.SetFunction("hide_models", [] { App::TestCheckMode = true; });
    // Gives an empty text until a mustered battle has ended. The log is shared with the handler,
    // so both see the same string.
    script.SetFunction("log_of_muster", [log] { return *log; });
});

} // namespace

} // namespace orvanta
