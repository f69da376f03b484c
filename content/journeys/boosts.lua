-- situation: camp
-- The player boosts a mine and a factory, and calls off an upgrade, of which half the price comes back.
-- cannot bear hurry: it calls an upgrade off
-- cannot bear work: it needs a builder, and counts what comes back
wait_for_base()
local function agree(name)
    settled_picture(name)
    tap("UIFormMessageBox/#Yes")
    settle()
end

local mine = take_action(30300, "boost")
pass(120) -- He thinks it over. The boost begins with his answer.
agree("boost_mine")
expect("seconds that the mine is boosted", world("map", mine, "boost_till") - now() > 3500, true)

local factory = take_action(50100, "boost")
agree("boost_factory")
settled_picture("boosted_factory")
take_action(50100, "order", factory)
tap("UIFormOrderUnits/#400")
wait_until("the unit", function() return world("map", factory, "line") > 0 end)
local ready = world("map", factory, "at") - now()
expect("the unit comes in half of its six seconds", ready <= 3, true)
tap("UIFormOrderUnits/#Close")
wait_until_closed("UIFormOrderUnits")

local minerals = has("minerals")
local storage = take_action(30200, "upgrade")
tap("UIFormInfoAndUpgrade/#UpgradeButton")
wait_until_closed("UIFormInfoAndUpgrade")
settle()
local price = minerals - has("minerals")
take_action(30200, "cancel", storage)
agree("cancel")
expect("what came back", has("minerals") - (minerals - price), price // 2)
wait_until_sent()
