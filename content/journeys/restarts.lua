-- situation: camp
-- A session leaves nothing behind. The log would: it fills up to its limit.
wait_for_map()
forget_log()
for _ = 1, 20 do restart() end
collectgarbage()
local before = kilobytes()
for _ = 1, 100 do restart() end
collectgarbage()
tell("kilobytes that 100 restarts have kept: " .. kilobytes() - before)
expect("less than 16 of them", kilobytes() - before < 16, true)
