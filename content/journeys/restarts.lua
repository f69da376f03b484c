-- situation: camp
-- A session leaves nothing behind. The log would: it fills up to its limit.
-- What leaks grows in every round, while noise spares at least one.
-- cannot bear anything: it measures what restarts leave in the memory
wait_for_map()
forget_log()
local function kept_by(restarts)
  collectgarbage()
  local before = kilobytes()
  for _ = 1, restarts do restart() end
  collectgarbage()
  return kilobytes() - before
end
kept_by(10)
local least = math.huge
for _ = 1, 6 do least = math.min(least, kept_by(10)) end
tell("kilobytes that the best of six rounds of 10 restarts has kept: " .. least)
expect("less than 2 of them", least < 2, true)
