/*
 * Plays small battles on a test map and compares the hit points that units lose with numbers
 * worked out by hand. A case places towers, units, perks or bullets with their properties as JSON,
 * moves the simulated clock with RunTo and reads the losses in the order in which the units are
 * listed. RunTo takes milliseconds since the start of the battle, while hits and actions carry
 * absolute times, hence `start + n`. Distances in the JSON count 40 to a cell, and a unit has 1000
 * hit points unless a case says otherwise. The clock runs on within a case, so loops count from
 * `now` and put their rows too far apart to meet. The sector and replica cases call pure functions
 * and need no arena.
 */
#include "battle/combat/TestArena.h"
#include "battle/defences/BombBattleMapObject.h"
#include "battle/defences/Devastator.h"
#include "battle/defences/IonCannon.h"
#include "battle/defences/SectorTurret.h"
#include "battle/heroes/HeliosReplica.h"
#include "battle/heroes/HeroDefender.h"
#include "battle/heroes/HeroplaceBattleMapObject.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/projectiles/ArcBullet.h"
#include "battle/units/Healer.h"

namespace orvanta {

namespace {

using Duels = TestArena;

TEST_F(Duels, ATowerShootsAtItsOwnPaceAndThenTakesTheNextInRange) {
    Tower("Artillery", {0, 0},
          R"("Damage": 400, "activate_time": 200, "AttackSpeed": 500, "AttackDelay": 300, "AttackRange": 200)");
    Unit &first = Attacker({5, 1}), &outside = Attacker({5, 2}), &second = Attacker({1, 0});
    // The first shot falls at 200 + 500 = 700 and the next ones 500 + 300 = 800 apart. The third
    // finds only 200 hit points left, so the loss stops at 1000. The first shot at the next unit
    // comes 1000 later, which is the delay, the activation and the attack time together: 300 + 200
    // + 500. The unit at {5, 2} shows where a range of 5 cells ends, as {5, 1} is still hit.
    const std::pair<int64_t, Points> course[] = {{699, {0, 0, 0}},       {700, {400, 0, 0}},     {1499, {400, 0, 0}},
                                                 {1500, {800, 0, 0}},    {2300, {1000, 0, 0}},   {3299, {1000, 0, 0}},
                                                 {3300, {1000, 0, 400}}, {9000, {1000, 0, 1000}}};
    for (const auto& [time, lost] : course) {
        RunTo(time);
        EXPECT_EQ(Lost({&first, &outside, &second}), lost) << time;
    }
}

TEST_F(Duels, WhatHasNoPeriodAttacksOnceASecond) {
    struct Case {
        const char *className, *values;
        int32_t lost;
    };
    // In 2300 ms a period of one second gives shots at 1000 and 2000, hence 20. With nothing but a
    // delay of 400 the first shot falls at once, so six fit in: 0, 400 and so on up to 2000.
    const Case cases[] = {{"Artillery", R"("Damage": 10)", 20},
                          {"Artillery", R"("Damage": 0)", 0},
                          {"Artillery", R"("Damage": 10, "AttackDelay": 400)", 60},
                          {"Artillery", R"("Damage": 10, "AttacksBeforeDie": 5)", 50}}; // at once, as it then dies
    for (int32_t row = 0; const auto& [className, values, lost] : cases) {
        const int32_t y = 30 * row++;
        Tower(className, {0, y}, R"("AttackRange": 400, )" + std::string(values));
        const Unit& unit = Attacker({5, y});
        RunTo(now + 2300);
        EXPECT_EQ(Lost({&unit}), Points{lost}) << values;
    }
}

TEST_F(Duels, AHitIsAmplifiedBeforeThePerksShareIsTaken) {
    Unit& unit = Attacker({0, 0}, R"("ReceiveSplashAmp": 3, "perks_dmg_coeff": 50)");
    // 7 * 3 = 21, and half of it is rounded down to 10. The other order would give 3 * 3 = 9 and
    // leave 991.
    unit.ReceiveDamage({.Damage = 7, .Time = start, .Splash = true, .Perk = true});
    EXPECT_EQ(unit.HP(), 990);
    // The last moment of invulnerability is included: at 100 the blow of 50 is ignored, but the
    // negative damage still heals 4. One millisecond later the same blow counts.
    unit.SetInvulnerable(start + 100);
    unit.ReceiveDamage({.Damage = 50, .Time = start + 100});
    unit.ReceiveDamage({.Damage = -4, .Time = start + 100});
    EXPECT_EQ(unit.HP(), 994);
    unit.ReceiveDamage({.Damage = 50, .Time = start + 101});
    EXPECT_EQ(unit.HP(), 944);
}

// A live battle and its check put units on the map at different moments before they land.
TEST_F(Duels, WhatAnAttackerDoesToItsAlliesReachesOnlyWhoHasLanded) {
    // Despite its name the property costs the allies hit points. `beyond` is out of reach because
    // 2 * 2 + 1 * 1 = 5 exceeds the squared radius of 4, and `waiting` is near enough but has not
    // landed.
    Unit& source = Attacker({0, 0}, R"("heal_attack": 5, "heal_attack_radius": 2)");
    Unit &near = Attacker({2, 0}), &beyond = Attacker({2, 1}), &waiting = Attacker({1, 0});
    waiting.SetIsDeployed(false);
    source.HealAllies(start);
    EXPECT_EQ(Lost({&source, &near, &beyond, &waiting}), (Points{0, 5, 0, 0}));
}

TEST_F(Duels, EachKindHasItsOwnShapeOfSplash) {
    // Radius 2 covers 13 cells; one more in the square of the distance adds the 8 of a knight's move.
    const std::pair<const char*, int32_t> shapes[] = {{"Unit", 13},          {"Berserk", 21},
                                                      {"Hercules", 21},      {"Moros", 21},
                                                      {"MorosDefender", 13}, {"BombBattleMapObject", 21},
                                                      {"CCBomb", 25},        {"CCBombRoundSplash", 21}};
    for (const auto& [className, cells] : shapes) {
        auto& object = Create<AttackerBattleMapObject>(className, {0, 0}, R"("SplashRadius": 80)");
        object.SetNewSplashCoord({0, 0});
        object.FillSplashCoords(1);
        int32_t reached = 0;
        // The index walks the 5 x 5 square around the centre, so i = 7 is the offset (-1, 0). A
        // count of 25 therefore means that the corners are reached too.
        for (int32_t i = 0; i < 25; ++i) reached += !object.CheckIfSplashDoesntReachCoord(i / 5 - 2, i % 5 - 2);
        EXPECT_EQ(reached, cells) << className;
    }
}

TEST_F(Duels, ASplashWeakensByRings) {
    Tower("Artillery", {0, 0}, R"("Damage": 100, "AttackSpeed": 500, "AttackRange": 200, "SplashRadius": 80)");
    // The shot is centred on {4, 0}. Seen from there `near` is one cell off diagonally, `far` is
    // exactly 2 cells away and `beyond` is just outside the radius of 2. The flying unit shares
    // the central cell and still loses nothing.
    Unit &middle = Attacker({4, 0}), &near = Attacker({5, 1}), &far = Attacker({6, 0}), &beyond = Attacker({6, 1});
    Unit& flying = Attacker({4, 0}, R"("IsFlying": true)");
    RunTo(500);
    EXPECT_EQ(Lost({&middle, &near, &far, &beyond, &flying}), (Points{100, 56, 42, 0, 0}));
}

TEST_F(Duels, TowersWithRulesOfTheirOwnDealWhatIsWorkedOutByHand) {
    struct Case {
        const char *className, *values, *settings;
        int32_t lost; // The unit stands 5 cells away, which a generator measures as 4. There is time for 7 shots.
    };
    // Where `attacks_left` is below 7 it limits the loss, as in 3 * 10 = 30. The heated ray deals
    // 3 * 1 + 3 * 10 + 100 = 133, so a stage starts after its count of shots. The scorcher adds a
    // tenth of the hit points that are left: 50 + 100, then 50 + 85. The sentry waits 250 first,
    // which leaves four shots, at 350, 450, 550 and 650. Ranges of 160 are 4 cells and miss the
    // unit.
    const Case cases[] = {
        {"IonCannon", R"("Damage": 10)", R"("attacks_left": 3)", 30},
        {"IonCannon", R"("Damage": 10, "AttackRangeGround": 160)", R"("attacks_left": 9, "attack_ground": 1)", 0},
        {"PrismaticRay",
         R"("Damage": 1, "overheat_1_count": 3, "overheat_1_dmg": 10, "overheat_2_count": 6, "overheat_2_dmg": 100)",
         R"("attacks_left": 9)", 133},
        {"PrismaticRay", R"("Damage": 1, "multitarget_dmg": 5, "max_targets": 2)",
         R"("attacks_left": 9, "multitarget": 1)", 35},
        {"Scorcher", R"("Damage": 50, "DamagePercent": 10000)", R"("attacks_left": 2)", 150 + 135},
        {"Generator", R"("Damage": 100, "detect_angle": 30)", R"("attacks_left": 1, "direction": 90)", 40},
        {"Generator", R"("Damage": 100, "detect_angle": 30)", R"("attacks_left": 1, "direction": 0)", 0},
        {"Generator", R"("Damage": 100, "detect_angle": 30, "multitarget": true)",
         R"("attacks_left": 1, "direction": 90)", 280},
        {"SentryCannon", R"("Damage": 10, "trigger_radius": 200, "trigger_time": 250)", "", 40},
        {"SentryCannon", R"("Damage": 10, "trigger_radius": 160)", "", 0},
        {"Gatling", R"("Damage": 10, "SplashRadius": 40, "SplashMulti": 40)", "", 70},
        {"CCWithCannonBattleMapObject", R"("Damage": 10, "max_targets": 3)", "", 0},
    };
    for (int32_t row = 0; const auto& [className, values, settings, lost] : cases) {
        const int32_t y = 30 * row++;
        // The common values come first and the row's own follow. A range of 400 is 10 cells, while
        // the rows lie 30 apart, so no tower reaches the unit of another row.
        Tower(className, {0, y}, R"("AttackSpeed": 100, "AttackRange": 400, )" + std::string(values), settings);
        const Unit& unit = Attacker({5, y});
        RunTo(now + 700);
        EXPECT_EQ(Lost({&unit}), Points{lost}) << row << ' ' << className;
    }
}

TEST_F(Duels, TheDevastatorTakesTheCellThatFirstReachesTheMostHitPoints) {
    auto& tower =
        dynamic_cast<Devastator&>(Tower("Devastator", {0, 0}, R"("AttackRange": 800)", R"("attacks_left": 1)"));
    Attacker({5, 5});
    const Unit& second = Attacker({6, 5});
    // Both units have equally many hit points and are in range. The expected target is the one
    // that stands on the chosen cell, so the two results must agree.
    const auto [cell, target] = tower.SearchMaxHPCoordAndTarget();
    EXPECT_EQ(cell, Int2(6, 5));
    EXPECT_EQ(target, &second);
}

TEST(Sectors, AnAngleOutsideGoesToTheNearerEdge) {
    // Distances are taken around the circle: 250 is 160 away from 90 but only 140 from 30, by way
    // of 0. A sector whose start exceeds its end runs through 0, so 5 lies inside 320 to 20 and
    // comes back unchanged.
    const std::array<int32_t, 4> cases[] = {
        {100, 30, 90, 90}, {250, 30, 90, 30}, {100, 300, 60, 60}, {250, 300, 60, 300}, {5, 320, 20, 5}};
    for (const auto& [angle, from, to, closest] : cases)
        EXPECT_EQ(Sector::GetClosestAngleInSector(angle, from, to), closest);
}

TEST_F(Duels, TheDisruptorPushesCellByCellToTheEdgeOfItsRange) {
    Tower("AirDisruptor", {10, 10},
          R"("AttackSpeed": 5000, "AttackRange": 160, "detect_angle": 45, "attack_angle": 10, )"
          R"("disrupt_distance": 3, "disrupt_speed": 200)",
          R"("direction": 90)");
    // A distance of 3 would carry the unit from x = 12 to 15, but the range of 4 cells ends at 14.
    // The second unit stands 45 degrees off the line to the first and must not move.
    const Unit &pushed = Attacker({12, 10}), &beside = Attacker({12, 12});
    RunTo(5499);
    EXPECT_EQ(pushed.Position(), Int2(12, 10));
    RunTo(5500);
    EXPECT_EQ(pushed.Position(), Int2(13, 10));
    RunTo(7000);
    EXPECT_EQ(pushed.Position(), Int2(14, 10));
    EXPECT_EQ(beside.Position(), Int2(12, 12));
}

TEST_F(Duels, ABombWithALimitTakesTheSmallestFirst) {
    const auto sized = [&](int32_t space) { return &Attacker({0, 0}, Format(R"("HousingSpace": {0})", space)); };
    // The largest is created first, so taking them in order of creation would give another result.
    // By size 1 + 4 + 5 = 10 uses up the limit exactly, and the 8 no longer fits.
    Unit *eight = sized(8), *five = sized(5), *one = sized(1), *four = sized(4);
    auto& bomb = dynamic_cast<BombBattleMapObject&>(
        Tower("BombBattleMapObject", {0, 0},
              R"("Damage": 70, "AttackRange": 40, "SplashRadius": 40, "activate_time": 600, "AttacksBeforeDie": 1, )"
              R"("MaxDmgLimit": 10)"));
    EXPECT_TRUE(bomb.TryTrigger(*eight, {0.5f, 0.5f}, start));
    RunTo(600);
    EXPECT_EQ(Lost({eight, five, one, four}), (Points{0, 70, 70, 70}));
    EXPECT_TRUE(bomb.IsDestroyed());
}

TEST_F(Duels, BuffsDoNotStackAndLapseATenthOfASecondAfterTheirPeriod) {
    Unit& unit = Attacker({0, 0}, R"("Damage": 7, "MoveSpeed": 50)");
    const std::string field =
        R"("AttackSpeed": 400, "AttacksBeforeDie": 1, "SplashRadius": 40, "MoveSpeedIncrease": 30, )";
    // Two equal perks of 50 percent turn a damage of 7 into 10, rounded down from 10.5. If they
    // added up it would be 14.
    Cast("StimpackPerk", {1, 0}, field + R"("class_id": 2500, "DamageIncrease": 50, "PerkPriority": 1)");
    Cast("StimpackPerk", {0, 1}, field + R"("class_id": 2500, "DamageIncrease": 50, "PerkPriority": 1)");
    Cast("AcceleratorPerk", {0, 0}, field + R"("class_id": 2800, "PerkPriority": 2)");
    RunTo(400);
    // The perks act at 400, last for their period of 400 and then for 100 more, so 900 is the last
    // moment with the buff. The check takes its time as an argument, and the clock stays at 400.
    unit.CheckAndAndApplyBuffsAndDebuffs(start + 900);
    EXPECT_EQ((Points{unit.Damage(), unit.MoveSpeed()}), (Points{10, 95}));
    unit.CheckAndAndApplyBuffsAndDebuffs(start + 901);
    EXPECT_EQ((Points{unit.Damage(), unit.MoveSpeed()}), (Points{7, 50}));
}

TEST_F(Duels, AStrikeHurtsItsOwnSideLessAndSlowsUntilItIsSpent) {
    const std::string armoured = R"("NuclearStrikeDamageReduce": 20, "AttackSpeed": 1000, "MoveSpeed": 100)";
    Unit &ally = Attacker({0, 0}, armoured), &enemy = Defender({1, 0}, armoured);
    Cast("NuclearStrikePerk", {0, 0},
         R"("Damage": 100, "AllyDamageReduce": 50, "AttackSpeed": 500, "AttacksBeforeDie": 2, )"
         R"("SplashRadius": 40, "MoveSpeedDecrease": 150, "AttackSpeedDecrease": 50)");
    // At 500 the attack time has grown by half, which makes the enemy slower, and a decrease of
    // 150 percent stops it at 0 instead of giving a negative speed. The second strike at 1000 is
    // the last, and both values are back at once.
    for (const auto& [time, pace] : {std::pair{500, Points{1500, 0}}, {1000, Points{1000, 100}}}) {
        RunTo(time);
        enemy.CheckAndAndApplyBuffsAndDebuffs(start + time);
        EXPECT_EQ((Points{enemy.AttackSpeed(), enemy.MoveSpeed()}), pace);
    }
    // The ally's 100 is halved and then reduced by a fifth to 40, the enemy's is only reduced, to
    // 80. Both are hit twice.
    EXPECT_EQ(Lost({&ally, &enemy}), (Points{80, 160}));
}

TEST_F(Duels, AFrozenTowerMissesItsShotsAndThePerkCoolsDown) {
    Tower("Artillery", {0, 0}, R"("Damage": 10, "AttackSpeed": 300, "AttackRange": 200)");
    const Unit& unit = Attacker({3, 0});
    const Perk& perk = Cast("FreezeBombPerk", {1, 0},
                            R"("class_id": 2400, "AttackSpeed": 400, "AttacksBeforeDie": 1, "SplashRadius": 40, )"
                            R"("FreezeTime": 2000, "PerkCooldown": 5000)");
    // The tower shoots at 300 and is frozen at 400 until 2400. It then needs its full 300 again,
    // so the second shot falls at 2700, and those that were due in between are not made up for.
    RunTo(2699);
    EXPECT_EQ(Lost({&unit}), Points{10});
    RunTo(2700);
    EXPECT_EQ(Lost({&unit}), Points{20});
    EXPECT_EQ(Perk::PerkIsAvailableAtTime(perk.Code(), start + 4999), 1);
    // Clearing ends the cooldown along with the battle, so even the time at which this one began
    // counts as available again.
    BattleMemory::Clear();
    EXPECT_TRUE(Perk::PerkIsAvailable(perk.Code(), start));
}

TEST_F(Duels, HealersShareTheListsOfTheFirstUntilTheirBattleEnds) {
    const auto& first = Create<Healer>("Healer", {0, 0}, R"("NotHealing": ["800"])");
    const auto& second = Create<Healer>("Healer", {1, 0}, R"("NotHealing": ["900"])");
    // The order of these two calls matters: whoever is asked first fills the shared list. The
    // second healer therefore answers 800 although its own property says 900, until the list is
    // forgotten.
    EXPECT_EQ(first.NotHealingList(), Points{800});
    EXPECT_EQ(second.NotHealingList(), Points{800});
    BattleMemory::Clear();
    EXPECT_EQ(second.NotHealingList(), Points{900});
}

TEST_F(Duels, ABlastReachesEachCellOfItsLineAtItsOwnTime) {
    // The bullet has no damage of its own in its properties, so the 30 comes from the shooter.
    Unit& shooter = Attacker({10, 10}, R"("Damage": 30)");
    Unit &target = Defender({13, 10}), &behind = Defender({16, 10}), &beyond = Defender({17, 10});
    shooter.SetTarget(&target);
    Create<Bullet>("BlastBullet", {0, 0}, R"("AttackSpeed": 600, "NextTargetDistance": 3, "AttacksBeforeDie": 5)")
        .SetupBullet(&shooter, start);
    // The line runs 3 cells to the target and 3 beyond it, and 600 ms for 6 cells make 100 for
    // each. So the target is hit at 300, the unit behind it at 600, and the one on the seventh
    // cell not at all.
    const std::pair<int64_t, Points> course[] = {
        {299, {0, 0, 0}}, {300, {30, 0, 0}}, {599, {30, 0, 0}}, {600, {30, 30, 0}}, {2000, {30, 30, 0}}};
    for (const auto& [time, lost] : course) {
        RunTo(time);
        EXPECT_EQ(Lost({&target, &behind, &beyond}), lost) << time;
    }
}

TEST_F(Duels, AnArcWeakensWithEachJumpAndOfTwoEquallyNearTakesTheLater) {
    Unit& shooter = Attacker({0, 0});
    // The units at {5, 2} and {5, -2} are both 2 cells from the first target. {5, 4} is 2 cells
    // from one of them, but 4 from the first.
    Unit &first = Defender({5, 0}), &earlier = Defender({5, 2}), &later = Defender({5, -2}), &far = Defender({5, 4});
    shooter.SetTarget(&first);
    auto& arc = Create<ArcBullet>(
        "ArcBullet", {0, 0},
        R"("Damage": 500, "DamageMultiplier": 50, "AttackSpeed": 200, "SplashRadius": 80, "AttacksBeforeDie": 9)");
    arc.SetFirstTargetPos(first.Position());
    arc.SetupBullet(&shooter, start);
    RunTo(600);
    // Each jump halves the damage: 500, 250, 125. The second jump spans 4 cells although the
    // radius is 2, and `far` is spared, so the reach is measured from the first target. With
    // nobody left there the arc ends after 3 of its 9 attacks.
    EXPECT_EQ(Lost({&first, &earlier, &later, &far}), (Points{500, 125, 250, 0}));
    EXPECT_TRUE(arc.IsDestroyed());
}

TEST_F(Duels, LavaBurnsOnlyItsNewRingAfterTheFirstPulse) {
    const Unit &middle = Defender({0, 0}), &corner = Defender({2, 2}), &ring = Defender({3, 0}),
               &outer = Defender({4, 0});
    Cast("PoisonPerk", {0, 0},
         R"("Damage": 10, "SplashRadius": 200, "SplashRadiusMin": 40, "SplashRadiusStep": 40, )"
         R"("AttackSpeed": 100, "AttacksBeforeDie": 2)");
    RunTo(1000);
    // The middle would have lost 20 if the second pulse burned the whole area again. The unit 4
    // cells away stays unhurt, because two pulses do not yet reach it, although the final radius
    // is 5.
    EXPECT_EQ(Lost({&middle, &corner, &ring, &outer}), (Points{10, 10, 10, 0}));
}

TEST_F(Duels, TheBlowThatWouldKillAHerculesBreaksItsShield) {
    Unit& hercules =
        Attacker({0, 0},
                 R"("SwitchDelay": 600, "SwitchPeriod": 1000, "DmgOnDeath": 260, "SplashRadiusDmgOnDeath": 80, )"
                 R"("AfterDeployIdleTime": 9000)",
                 "Hercules");
    const Unit &near = Defender({2, 1}), &corner = Defender({2, 2});
    // The first blow equals all its hit points and would kill. The second comes at the same moment
    // and must not count either, as the full 1000 at the end shows.
    hercules.ReceiveDamage({.Damage = 1000, .Time = start});
    hercules.ReceiveDamage({.Damage = 50, .Time = start});
    // It cannot be a target until the delay and the period have passed, 600 + 1000 = 1600. The
    // burst of the shield reaches the offset (2, 1) but not (2, 2).
    RunTo(1599);
    EXPECT_FALSE(hercules.CanBeTarget());
    EXPECT_EQ(Lost({&near, &corner}), (Points{260, 0}));
    RunTo(1600);
    EXPECT_TRUE(hercules.CanBeTarget());
    EXPECT_EQ(hercules.HP(), 1000);
}

TEST_F(Duels, ABoilerHeatsUpFromItsThirdAttack) {
    Unit& boiler = Attacker({0, 0},
                            R"("Damage": 1, "overheat_1_count": 3, "overheat_1_dmg": 10, "overheat_2_count": 6, )"
                            R"("overheat_2_dmg": 100, "AttackRange": 120)",
                            "Boiler");
    Unit& victim = Defender({2, 0});
    boiler.SetTarget(&victim);
    // Here a stage begins with the attack of that number, not after it: 2 * 1 + 3 * 10 + 2 * 100 =
    // 232.
    for (int32_t attack = 0; attack < 7; ++attack) boiler.Attack(start);
    EXPECT_EQ(Lost({&victim}), Points{232});
}

TEST_F(Duels, AShotThatIsUnderWayLandsAlthoughItsShooterIsStunned) {
    Unit& shooter = Attacker({0, 0}, R"("class_id": 200, "AttackSpeed": 1000, "AttackRange": 200)");
    Unit& victim = Defender({2, 0});
    shooter.SetTarget(&victim);
    shooter.SetState(New<AttackState>(shooter));
    // The stun lasts until 5000, so whatever the victim has lost by 4000 was dealt while the
    // shooter could not act.
    shooter.SetToDisruptedState({{start + 5000, shooter.Position()}}, {}, /*canMove=*/false);
    RunTo(999);
    EXPECT_EQ(Lost({&victim}), Points{0});
    RunTo(4000);
    EXPECT_EQ(Lost({&victim}), Points{24}); // The double that delivers it is unit 201 of the practice game.
}

// Live, a fallen unit is cleared once its model has gone. The checker has no models.
TEST_F(Duels, WhatAFallenUnitWasDoingOutlivesItsModel) {
    Unit &fallen = Attacker({0, 0}, R"("Damage": 7)"), &target = Defender({1, 0});
    Cast("StimpackPerk", {0, 0},
         R"("AttackSpeed": 400, "AttacksBeforeDie": 1, "SplashRadius": 40, "DamageIncrease": 100)");
    RunTo(400);
    fallen.SaveControlTarget(target, start + 9000, /*showSpecialBubble=*/false);
    fallen.Destroy(start + 500);
    fallen.Clear();
    // At 500 the buff still has time left, since it was given at 400 for 400 + 100. Only the fall
    // or the clearing could have ended it, and the damage must still be doubled.
    fallen.CheckAndAndApplyBuffsAndDebuffs(start + 500);
    EXPECT_EQ(fallen.Damage(), 14);
    EXPECT_TRUE(fallen.HasControlledTarget());
}

// A replay has more in its queue than the battle had.
TEST_F(Duels, WhoSharesTimeAndNumberActsInTheOrderOfPlanning) {
    for (int32_t others = 0; others < 8; ++others) {
        std::string order;
        const auto plan = [&](int32_t delay, const std::string& name) {
            Unit& unit = Attacker({0, 0});
            // Equal numbers leave the order of planning as the only thing that can decide between
            // units with the same time.
            unit.UnitIndex = 5;
            // The name is copied because the action runs after `plan` has returned, while `order`
            // outlives the run and can be referred to. Replacing the state ends the waiting.
            unit.SetState(New<WaitWithTicksState>(unit, delay, AIAction::Method([&order, name, &unit](int64_t) {
                                                      order += name;
                                                      unit.SetState(New<WaitingState>(unit));
                                                  })));
        };
        // These go before, at and after the moment of the four named ones, at 90, 100 and 110.
        // Their number changes how the queue is filled, and their empty names leave no trace in
        // the result.
        for (int32_t i = 0; i < others; ++i) plan(90 + i % 3 * 10, "");
        for (const char* name : {"a", "b", "c", "d"}) plan(100, name);
        RunTo(now + 200);
        EXPECT_EQ(order, "abcd") << others;
    }
}

TEST_F(Duels, AHitThrowsAModelEquallyFarHoweverFastTheFrames) {
    for (const int32_t rate : {10, 60, 144}) {
        Unit& unit = Attacker({0, 0}, R"("mass": 3)");
        unit.applyForce({0.1f, 0, 0}, /*external=*/true);
        float highest = 0;
        for (int32_t i = 0; i < rate; ++i) {
            // A step is never longer than a sixtieth of a second. At a rate of 10 the loop
            // therefore covers only a sixth of a second, otherwise a whole one, so the throw must
            // have reached its final x by then.
            unit.limitForce(/*outOfMap=*/false, 1.0f / float(std::max(rate, 60)), /*limitSpeed=*/true);
            highest = std::max(highest, unit.VisualPositionOffset().y);
        }
        EXPECT_NEAR(unit.VisualPositionOffset().x, 0.33f, 0.02f) << rate;
        EXPECT_NEAR(highest, 0.6f, 0.06f) << rate;
    }
}

TEST_F(Duels, AModelStaysOnItsWayWhenTheClockIsSetBack) {
    // One object serves both rounds, so what it remembers from 100 is still there when the clock
    // says 50. Both points have z = 0, and any other z, even one that is not a number, means that
    // the model has left the line.
    LinearMovementAlgorithm movement;
    for (const int32_t time : {100, 50}) {
        RunTo(time);
        EXPECT_EQ(movement.Calculate(start + 100, {4, 0, 0}, {2, 0, 0}, {}, false, {}).Vector.z, 0) << time;
    }
}

TEST_F(Duels, AHeroWhoIsWokenByAHeavyBlowCastsHisPerkThen) {
    Unit& hero = Defender({0, 0},
                          R"("class_id": 6000, "BaseAbilityPerkClass": 7100, "BaseAbilityPerkLevel": 1, )"
                          R"("perk_cast_duration": 800)",
                          "HeroDefender");
    hero.Deploy(/*time=*/0);
    // The time comes from the hit, as the clock has not been moved. The cast has to be counted
    // from the blow: 5000 + 800 = 5800.
    hero.ReceiveDamage({.Damage = 600, .Time = start + 5000});
    // This has to stop the case on failure, because the next line follows a pointer that another
    // state might leave empty.
    ASSERT_TRUE(hero.ObjStateIs<PerkCastingState>());
    EXPECT_EQ(hero.NextAction->At, start + 5800);
}

TEST_F(Duels, AWaitingHeroSeesEquallyFarToAllSides) {
    auto& hero = dynamic_cast<HeroDefender&>(Defender({10, 10}, R"("IsFlying": true)", "HeroDefender"));
    hero.Heroplace = &Tower("HeroplaceBattleMapObject", {10, 10}, R"("AttackRange": 160)");
    // The cells come in mirrored pairs around {10, 10}: offsets of (4, 1) are seen and those of
    // (4, 2) are not. Rounding towards one side would break one half of a pair.
    for (const auto& [cell, isSeen] : std::initializer_list<std::pair<Int2, bool>>{
             {{14, 11}, true}, {{6, 9}, true}, {{14, 12}, false}, {{6, 8}, false}}) {
        // Each round starts from waiting again, otherwise a hero who has seen the first intruder
        // would pass for seeing the later ones.
        hero.SetStateAfterDeployed();
        hero.SetTarget(Attacker(cell), start);
        EXPECT_EQ(!hero.ObjStateIs<DefenderHeroWaitingState>(), isSeen) << cell.ToString();
    }
}

TEST_F(Duels, AnUpgradedTowerHasRoomForMoreShotsAndReachesFarther) {
    auto& cannon = dynamic_cast<IonCannon&>(
        Tower("IonCannon", {0, 0}, R"("max_attacks": 9, "AttackRange": 160)", R"("attacks_left": 9)"));
    // Asking before the upgrade matters, since a number that is cached at its first use could
    // otherwise not go stale. Afterwards 9 of 12 shots leave room, and 200 makes 5 cells instead
    // of 4.
    EXPECT_TRUE(cannon.Full());
    EXPECT_EQ(cannon.AttackRange(), 4);
    cannon.SetProperties(Json::Read(R"({"max_attacks": 12, "AttackRange": 200})").AsDictionary());
    cannon.SetCode(cannon.Code() + 1);
    cannon.ResetCachedProperties();
    EXPECT_FALSE(cannon.Full());
    EXPECT_EQ(cannon.AttackRange(), 5);
}

TEST_F(Duels, TheSquadSendsOnlyADefenderThatCanReachTheIntruder) {
    Unit& walker = Defender({}, R"("class_id": 400)");
    Unit& gunner = Defender(
        {}, R"("class_id": 700, "AirTargets": true, "IsFlying": true, "AttackRange": 400, "AttackSpeed": 900)");
    // Both must be off the map before the squad begins. The intruder flies, which only the gunner
    // can hit, so the walker has to stay inside although it comes first.
    walker.SetIsDeployed(false);
    gunner.SetIsDeployed(false);
    Tower("SquadBattleMapObject", {10, 20},
          R"("Width": 3, "Height": 3, "AttackSpeed": 500, "AttackRangeSquadUnits": 199)");
    Attacker({14, 21}, R"("IsFlying": true)");
    RunTo(2000);
    EXPECT_FALSE(walker.IsDeployed());
    // The defender leaves one attack time after the start, not at the moment up to which the clock
    // runs.
    EXPECT_EQ(gunner.DeployTime(), start + 500);
    EXPECT_EQ(gunner.Position(), Int2(10, 21));
}

TEST(Replicas, ACellToTheSideIsTakenWhenItIsFreeAndTheBestAheadOtherwise) {
    using enum HeliosReplica::MoveDirection;
    // {0, 1} is free and is taken for the left. Its opposite {0, -1} is missing from the list, so
    // the right falls back on {1, -1}, the cell ahead on that side.
    const std::vector<Int2> free{{0, 1}, {1, -1}, {1, 0}, {1, 1}};
    for (const auto& [side, cell] : {std::pair{Forward, Int2(1, 0)}, {Left, Int2(0, 1)}, {Right, Int2(1, -1)}})
        EXPECT_EQ(HeliosReplica::SelectCellByDirection(free, {3, 1}, {0, 0}, side), cell);
}

} // namespace

} // namespace orvanta
