-- situation: newcomer
-- A new commander who thinks for five minutes at every step of the first lessons, and for an hour in the battle, gets on.
wait_for_map()
local function thinks(minutes)
    settle()
    pass(60 * (minutes or 5))
    settle()
end
local function listens(minutes)
    wait_for_object("UIFormDialogs/#message")
    thinks(minutes)
    go_on_with_story()
    settle(30)
end
local function presses(target)
    wait_for_object(target)
    wait_until("the arrow", function() return sees("UIFormCursorMarker") end)
    thinks()
    tap(target)
    settle(30)
end

for _ = 1, 3 do listens() end
thinks()
local function minerals() return world("user", "resources", "minerals") end
local before = minerals()
tap_object(object_of(30300))
wait_until("the mine's minerals", function() return minerals() > before end, 10)

listens()
presses("UIFormShopButton/Button")
presses("UIFormShop/#Defences")
presses("UIFormShop/#10100/#Price")
presses("10100_accept")
expect("cannons", world("user", "buildings", 10100), 1)
listens()

listens() -- The pirates come when he has read of them.
wait_for_battle("running")
wait_for_return()
listens()
listens()
presses("UIFormBuilderBattleScanButton/Button")
wait_for_battle("ready")
listens(60)
listens(60)
thinks(60) -- Two marines have landed by themselves, and the others still wait for him.
land_everybody(0, -15)
wait_for_battle("over", 300)
wait_for_object("OkButton")
thinks(60)
tap("OkButton")
wait_for_return()

listens()
listens()
wait_for_object("UIFormUniversalBox/#Loot")
thinks()
tap("UIFormUniversalBox/#Loot")
listens()
wait_until("the end of the tutorial", function() return world("user", "tutor", "completed") == 1 end, 30)
wait_until_sent()
