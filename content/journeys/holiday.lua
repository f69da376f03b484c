-- situation: holiday
-- A tree stands on the base. What lay under obstacles decorates it, and each of its levels has a gift.
-- cannot bear cuts: it waits for what mates give at that moment
-- cannot bear chat: each new line moves the request that he answers
-- cannot bear gifts: the chat tells of them, too
wait_for_base()
local tree, window = world("special_event", "data", "object_id"), "UIFormQuestControlManager"
local function ornaments() return world("user", "resources", "ornament") end
expect("the tree's level", world("map", tree, "code"), 801001)
wait_until_sent()
for _ = 1, 2 do
    local obstacle = object_of(91100)
    command("gather", obstacle)
    finish(obstacle)
end
expect("ornaments", ornaments(), 10)
check_quests()
look_at_cell(-31, -2)
wait_frames(30)
local sign = place_of("BubblesCanvas0/=A gift for you!")
picture("holiday_sign")
tap_spot(sign.x + 55, sign.y) -- Its last word is a part of it, too.
wait_for_object("801000_info")
wait_frames(60)
picture("holiday_tree")
tap("801000_info")
wait_for_object(window .. "/#dressUpButton")
wait_frames(60)
picture("holiday_sheet")
tap(window .. "/#reward_1/#ItemButton")
wait_until("the first gift", function() return world("map", tree, "reward") == 801001 end, 20)

tap(window .. "/#Tasks/Button")
wait_frames(60)
picture("holiday_tasks")
tap(window .. "/#_commonTaskWidget/#ClaimButton")
wait_until("the task's ornaments", function() return ornaments() == 25 end, 20)

wait_frames(60)
tap(window .. "/#Tree/Button")
wait_frames(60)
tap(window .. "/#dressUpButton")
wait_until("the second level", function() return world("map", tree, "code") == 801002 end, 20)
wait_frames(60)
picture("holiday_decorated")
tap(window .. "/#reward_2/#ItemButton")
wait_until("the second gift", function() return world("map", tree, "reward") == 801002 end, 20)
wait_until_sent()

-- The squad helps with ornaments, and gets gifts for its trees.
local before = ornaments()
tap(window .. "/#santaTreeHelpButton")
wait_until("three mates' ornaments", function() return ornaments() == before + 9 end, 60)
tap(window .. "/#santaTreeHelpButton")
wait_for_object("UIFormMessages/=You have already sent a request")
tap(window .. "/#Gifts/Button")
wait_frames(60)
picture("holiday_gifts")
wait_until_sent()

-- A mate asks, too.
go_back()
wait_frames(60)
before = ornaments()
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl/#ChatScrollList/#DonateButton")
pass(1)
rest(0.5)
scroll_back_to("UIFormSquadControl/#ChatScrollList/#DonateButton", "UIFormSquadControl/#ChatScrollList")
picture("holiday_request")
tap("UIFormSquadControl/#ChatScrollList/#DonateButton")
wait_until("the ornament is given", function() return ornaments() == before - 1 end, 20)
wait_until_sent()
