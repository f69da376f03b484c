-- situation: unseen_hive
-- The engineer leads a new player to his hive, and through it.
local function step(number) return world("client_values", "zergbase_tutorial", number) end

wait_for_home()
wait_for_map()
wait_for_object("UIFormDialogs/#message")
wait_until("the engineer's words", story_waits, 20)
settle()
strike("W") -- He looks around on the map, and has not answered.
scroll(-1)
for _ = 1, 10 do coroutine.yield() end
pass(5)
expect("the first step, which waits for an answer", step(1), 1)
picture("to_the_hive")
restart(function()
    wait_until("silence while the game loads", function()
        return not has_root_tool() and text_of("UIFormDialogs/#message") == ""
    end, 10)
end)
wait_for_object("UIFormDialogs/#message")
wait_until("the arrow over the ship", story_waits, 20)
local first_line = text_of("UIFormDialogs/#message")
tap_cell(38, -2)
wait_for_object("UIFormRuzozBaseMain/#HomeButton")
wait_for_object("UIFormDialogs/#message")
picture("in_the_hive")
wait_until("his next line", function() return story_waits() and text_of("UIFormDialogs/#message") ~= first_line end, 20)
go_back() -- Escape is meant for the line, and leads nowhere.
pass(1)
expect("whether he is still in the hive", sees("UIFormRuzozBaseMain/#HomeButton"), true)
wait_until("the end of the tour", function()
    if story_waits() then go_on_with_story() end
    pass(1)
    return step("state") == 2
end, 60)
expect("the last stop", step(9), 2)
