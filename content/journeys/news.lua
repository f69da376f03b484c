-- with the news, which other journeys do not hear
-- The engineer tells what is new, once, and what comes next.
-- cannot bear cuts: news that comes late waits for the next start
wait_for_map()
local function reads(name, close)
    wait_for_object("UIFormEngineer/" .. name)
    wait_frames(60)
    picture("engineer_" .. text_of("UIFormEngineer/#SubTitle"):lower():gsub("%W", "_"))
    close()
    wait_frames(30)
end
reads("=In this version", go_back)
reads("=Coming soon", function() tap_at(middle().x, 40) end) -- A touch anywhere will do.
wait_until("the engineer's leave", function() return not sees("UIFormEngineer") end)
restart()
wait_for_map()
pass(4)
expect("whether he tells it again", sees("UIFormEngineer"), false)
