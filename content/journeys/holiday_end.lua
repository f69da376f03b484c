-- situation: holiday_end
-- The player looks at the holiday tree until the event is over and takes it away.
wait_for_base()
wait_until("a tree", function() return world("special_event", "data", "object_id") > 0 end, 20)
local tree, window = world("special_event", "data", "object_id"), "UIFormQuestControlManager"
local function state() return world("special_event", "data", "state") end
look_at_cell(-31, -2)
wait_frames(30)
tap_object_for("801000_info", tree)
wait_until("the tree can't be decorated any more", function() pass(5) return state() == 3 end, 60)
tap("801000_info")
wait_for_object(window .. "/#dressUpButton")
wait_frames(60)
tap(window .. "/#reward_1/#ItemButton")
wait_until("the first gift", function() return world("map", tree, "reward") == 801001 end, 20)
wait_until("the end of the event", function() pass(5) return state() == 0 end, 60)
wait_until("the tree's window is closed", function() return not sees(window) end, 10)
wait_frames(60)
picture("holiday_end")
tap("UIFormTasksButton/#Button")
wait_for_object(window)
wait_until_sent()
