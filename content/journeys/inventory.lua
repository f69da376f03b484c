-- situation: collector
-- The player sells an item, uses one at once and one on a building, and opens a box.
-- cannot bear reopening: the inventory tells of modules when it closes
local function see(name) pass(1) rest(0.6) picture(name) end
local function owned(code) return world("inventory_general", code, "count") end
local function press(name) tap(name) pass(1) rest(0.4) end
wait_for_map()
local mine = object_of(30100)
pass(4)
rest(1)
for _ = 1, 3 do -- A storage stands before the center's foot, and a bubble may take the first tap.
    local center = place_of_object(object_of(40100))
    if not sees("40100_info") then tap_spot(center.x, center.y + 40) end
    pass(1)
    rest(0.6)
end
picture("bar")
tap("40100_inventory")
see("items")

press("UIFormInventoryV2/#BoxesTab")
see("boxes")
press("UIFormInventoryV2/#containersDeck/#Icon")
see("picked_box")
press("UIFormInventoryV2/#Picked/#Icon")
press("UIFormInventoryV2/#containersDeck/#Info")
see("box_preview")
press("UIFormUniversalBox/#Close")
tap("UIFormInventoryV2/#OpenOne")
rest(4)
see("box_open")
press("UIFormUniversalBox/#Loot")
close_effects() -- The fragments were the first of their card.
expect("relic boxes", world("boxes", "inventory", "relic_box"), 0)

press("UIFormInventoryV2/#ModulesTab")
expect("boxes while the modules are locked", sees("UIFormInventoryV2/#containersDeck"), true)
press("UIFormInventoryV2/#ItemsTab")
local spice, drums = world("user", "resources", "spice"), owned(104)
tap("UIFormInventoryV2/#boost_army")
see("item")
press("UIFormInventoryItemInfo/#SellButton")
press("UIFormMessageBox/#Yes")
expect("spice after the sale", world("user", "resources", "spice"), spice + 10)
press("UIFormInventoryV2/#boost_army")
press("UIFormInventoryItemInfo/#UseButton")
press("UIFormMessageBox/#Yes")
expect("drums", owned(104), drums - 2)
expect("the boost", world("inventory_general", "active", 104) > now(), true)
see("boosted")

scroll_to("UIFormInventoryV2/#instant_upgrade")
press("UIFormInventoryV2/#instant_upgrade")
press("UIFormInventoryItemInfo/#UseButton")
local level = world("map", mine, "code")
take_action(30100, "instant_upgrade", mine)
press("UIFormMessageBox/#Yes")
expect("the mine", world("map", mine, "code"), level + 1)
wait_until_sent()

-- His research is up to date. The army fights one level higher all the same.
local marine = world("user", "upgrades", 100)
scan()
settle()
expect("the marines' level", text_of("UIFormDeployUnits/#Card100/#LevelCounter"), tostring(marine - 100 + 1))
