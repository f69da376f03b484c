-- situation: outpost
-- The player reads a tower's card, upgrades the tower from its other card, and looks at what the center would bring.
local card = "UIFormInfoAndUpgrade"
wait_for_base()

local tower = take_action(10100, "info")
look(card, "tower_info")
tap(card .. "/#Close")
wait_until_closed(card)

local code = world("map", tower, "code")
if not sees("10100_upgrade") then tap_object(tower) end
tap("10100_upgrade")
look(card, "tower_upgrade")
tap(card .. "/#UpgradeButton")
wait_until_closed(card)
expect("the tower's code", world("map", tower, "code"), code + 1)
expect("the tower's state", world("map", tower, "state"), 1)
finish(tower)

take_action(40100, "upgrade")
look(card, "center_upgrade")
tap(card .. "/#Close")
wait_until_sent()
