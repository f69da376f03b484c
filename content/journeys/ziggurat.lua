-- situation: hive
-- He builds a zerg on the ziggurat, feeds it, and clears its cell. Two ways lead back into the hive.
-- cannot bear hurry: it looks at what waits for the laboratory
-- cannot bear work: it raises that from its first level
local bug, marine = 3400, 100
local function cell(key) return world("ruzoz_cells", 1, key) end

fly_to_hive()
drag(640, 300, 640, 420) -- away from the buttons of what he chooses
pass(1)
tap_place("factory")
tap("55100_order")
look("UIFormOrderUnits", "order")
for _ = 1, 3 do tap("UIFormOrderUnits/#100") end
tap("UIFormOrderUnits/#Close")
local factory = object_of(55100)
wait_until("the marines", function() return world("zerg_base_factory_units", factory, marine) == 3 end, 60)
tap_place("ziggurat")
look("UIFormSelectRuzoz", "ziggurat")
tap("UIFormSelectRuzoz/#Cell/#Button")
rest(0.5)
picture("zergs")
tap("UIFormSelectRuzoz/#Zerg/#Button")
look("UIFormZergUnitInfoPanel/#Build", "chosen")
tap("UIFormZergUnitInfoPanel/#Build")
wait_until("the zerg in its cell", function() return cell("unit_class") == bug end)
pass(2)
rest(1)
picture("built")
tap("UIFormZergFeeding/#Food/#Button")
tap_spot(700, 420)
wait_until("a fed zerg", function() return cell("housing") == 1 end)
rest(1)
picture("fed")
pass(12)
picture("eaten")
tap("UIFormZergUnitInfoPanel/#Delete")
tap("UIFormMessageBox/#Yes")
wait_until("the empty cell", function() return cell("unit_class") == 0 end)

local function expect_hive()
    wait_for_object("UIFormRuzozBaseMain/#HomeButton")
    expect_soon("whether the ziggurat still stands there", function() return has_scene("ZergZiggurat") end, false)
end
tap("UIFormRuzozResources/#Army/#Management")
look("UIFormArmyManagement/#UnitsManagementWidget/#GoButton", "army")
tap("UIFormArmyManagement/#UnitsManagementWidget/#GoButton")
expect_hive()
pass(4)
picture("hive_again")
for _ = 1, 5 do -- The camera may still fly to the factory.
    if not sees("UIFormSelectRuzoz") then tap_place("ziggurat") end
end
tap("UIFormSelectRuzoz/#Back")
expect_hive()
wait_until_sent()

-- What waits for the laboratory can't be grown while that is still raised. Then its tile says so no longer.
local laboratory = object_of(45000)
command("_add_unit_exp", laboratory, { unit_exp = 1000 })
command("upgrade", laboratory)
pass(4)
tap_place("ziggurat")
tap("UIFormSelectRuzoz/#Cell/#Button")
tap("UIFormSelectRuzoz/=Soobek")
rest(1)
picture("waits_for_the_laboratory")
local function can_grow() return sees("UIFormZergUnitInfoPanel/#Build") end
expect("whether it can be grown", can_grow(), false)
finish(laboratory)
close_effects()
expect_soon("whether it can be grown now", can_grow, true)
picture("laboratory_ready")
local tiles = texts_of("UIFormSelectRuzoz")
expect("what still waits for level 2", tiles:find("level 2 Genetic"), nil)
wait_until_sent()
