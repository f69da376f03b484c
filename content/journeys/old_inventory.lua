-- situation: collector
-- The older inventory, which only the debug menu opens, uses an item at a tap: at once, or on a building.
wait_for_map()
pass(4)
rest(1)
local function press(name) tap(name) pass(1) rest(0.4) end
drag(20, 300, 220, 300)
wait_for_object("UIFormDebugPanel/#button")
tap("UIFormDebugPanel/#Search")
type_text("inventory")
settle()
press("UIFormDebugPanel/=OldInventory")
wait_for_object("UIFormInventory")
press("UIFormInventory/#boost_army")
press("UIFormMessageBox/#Yes")
expect("the boost", world("inventory_general", "active", 104) > now(), true)
scroll_to("UIFormInventory/#instant_upgrade")
press("UIFormInventory/#instant_upgrade")
local mine = object_of(30100)
local level = world("map", mine, "code")
for _ = 1, 3 do -- A drone that flies past may take the first tap.
    if not sees("30100_instant_upgrade") then tap_object(mine) end
    pass(1)
    rest(0.6)
end
press("30100_instant_upgrade")
press("UIFormMessageBox/#Yes")
expect("the mine", world("map", mine, "code"), level + 1)
wait_until_sent()
