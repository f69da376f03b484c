-- situation: newcomer
-- A commander who taps beside everything, and closes the game in the middle of each lesson, learns it all the same.
wait_for_map()
local function listens()
    wait_for_object("UIFormDialogs/#message")
    settle()
    go_on_with_story()
    settle()
end
local function taps_elsewhere() -- other buttons, a window's cross, bare ground
    for _, place in ipairs({ { 60, 290 }, { 1125, 595 }, { 700, 150 }, { 150, 390 } }) do
        tap_at(place[1], place[2])
        settle(5)
    end
end
local function presses(target)
    wait_for_object(target)
    settle()
    wait_until("the arrow", function() return sees("UIFormCursorMarker") end)
    taps_elsewhere()
    tap(target)
    settle()
end
local function opens_the_defences()
    listens()
    presses("UIFormShopButton/Button")
    presses("UIFormShop/#Defences")
end

for _ = 1, 3 do listens() end
taps_elsewhere()
restart()
listens()
taps_elsewhere()
local function minerals() return world("user", "resources", "minerals") end
local before = minerals()
tap_object(object_of(30300))
wait_until("the mine's minerals", function() return minerals() > before end, 10)

opens_the_defences()
restart()
opens_the_defences()
presses("UIFormShop/#10100/#Price")
restart()
opens_the_defences()
presses("UIFormShop/#10100/#Price")
presses("10100_accept")
restart()
listens()
expect("cannons", world("user", "buildings", 10100), 1)

listens()
wait_for_battle("running")
restart()
local function finds_the_camp()
    listens()
    listens()
    presses("UIFormBuilderBattleScanButton/Button")
    wait_for_battle("ready")
end
finds_the_camp()
restart()
finds_the_camp()
listens()
listens()
tap("UIFormDeployUnits/#Card7960") -- The crosshair lands nobody, so the arrow shows him the marines.
wait_until("the arrow over their card", function()
    return math.abs(place_of("UIFormCursorMarker/#Arrow").x - place_of("UIFormDeployUnits/#Card100").x) < 20
end)
land_everybody(0, -15)
wait_for_battle("over", 300)
wait_for_object("OkButton")
restart()
expect("victories", world("user", "stats", "win_attacks"), 1)

listens()
listens()
wait_for_object("UIFormUniversalBox/#Loot")
restart()
listens()
wait_until("the end of the tutorial", function() return world("user", "tutor", "completed") == 1 end, 30)
expect("opened boxes", world("boxes", "stats", "opened"), 1)
wait_until_sent()
