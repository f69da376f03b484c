-- situation: outpost
-- The player reads a tower's card, and upgrades the tower from its other card.
wait_for_base()

local tower = take_action(10100, "info")
read_card("tower_info")
close_card()

local code = world("map", tower, "code")
tap("10100_upgrade")
read_card("tower_upgrade")
tap(card .. "/#UpgradeButton")
wait_until_closed(card)
expect("the tower's code", world("map", tower, "code"), code + 1)
expect("the tower's state", world("map", tower, "state"), 1)
finish(tower)

wait_until_sent()
