-- situation: veteran
-- Every kind of unit, heroes with their perks and drones, zergs and the ship's perks meet every kind of tower. The ship
-- wears another skin than it did before the scan.
wait_for_base()
for place, pad in ipairs({ 46100, 46200, 46300, 46400, 46500 }) do
    command("connect_drone", object_of(11200), { droneClassId = 6300 + place * 100, heroId = object_of(pad) })
end
tap("UIFormSettingsButton/Button")
settle()
tap("UIFormSettings/#OptionsTab")
settle()
tap("UIFormSettings/#Ship/Yes")
tap("UIFormSettings/#Close")
scan("Nerys")
settle()
tap("UIFormDeployUnits/#ChangeShipSkinButton")
settle()
tap("UIFormDeployUnits/#ChooseHeroSkinPopup/#61")
settle(100)
expect("the ship's skin", world("map", object_of(90100), "skin"), 61)
local row = "UIFormDeployUnits/#UnitsScroll/#Content"
local start = place_of(row).x
tap("UIFormDeployUnits/#Units/Frames")
expect_soon("whether the arrow brings the next unit", function() return place_of(row).x < start end, true)
local before = effects_in_use()
deploy_army(-22)
expect("the deploy of the squad's gifts", try_deploy(45200, 8, -22), true)
pass(5)
for cell = 1, 6 do try_deploy_zerg(cell, cell, -22) end
for class in army_in_battle():gmatch("%d%d%d%d") do try_deploy(tonumber(class), 0, -8) end
for perk = 2000, 2900, 100 do
    pass(3)
    try_deploy(perk, 0, -8)
    try_focus(perk % 7 * 3 - 9, -6)
    for hero = 6000, 6300, 100 do
        coroutine.yield() -- A frame has one tap for an order.
        try_order(hero, 0, perk // 100 - 30)
    end
end
finish_battle()
local log, outcome = battle_log(), battle_outcome()
expect_quiet_battlefield(before)
tell(outcome)
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")
go_home()
watch_replay(tonumber(last_raid("id")), 4)
expect_log("the log of the replay", log)
expect("its outcome", battle_outcome(), outcome)
