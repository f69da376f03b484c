-- situation: outpost
-- The server refuses what the game orders by itself at every start. The player comes home all the same.
announce("") -- The refusals are logged.
wait_for_map()
wait_until_sent()
tell_and_wait("/practice/refuse", "set_days_in_row_counter")
begin_restart()
local calm, is_late, begun = 0, deadline(60), ""
while calm < 100 do
    if is_late() then error("the game begins again and again", 0) end
    local is_calm = session() ~= "" and session() == begun and is_home() and is_sent()
    calm, begun = is_calm and calm + 1 or 0, session()
    coroutine.yield()
end
