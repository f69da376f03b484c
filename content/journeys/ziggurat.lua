-- situation: hive
-- He builds a zerg on the ziggurat, feeds it, and clears its cell.
-- cannot bear research: the window of orders closes when one is done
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
tap_at(700, 420)
wait_until("a fed zerg", function() return cell("housing") == 1 end)
rest(1)
picture("fed")
pass(12)
picture("eaten")
tap("UIFormZergUnitInfoPanel/#Delete")
tap("UIFormMessageBox/#Yes")
wait_until("the empty cell", function() return cell("unit_class") == 0 end)
tap("UIFormSelectRuzoz/#Back")
wait_for_object("UIFormRuzozBaseMain/#HomeButton")
wait_until_sent()
