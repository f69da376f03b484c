-- situation: outpost
-- The same landing leads to the same battle, however many frames a second has.
wait_for_map()
local function fight(frames)
  scan("Kestrel")
  set_frame_rate(frames)
  local landed = 0
  for class in army_in_battle():gmatch("%d+") do
    expect("the deploy of a " .. class, try_deploy(tonumber(class), landed * 5 % 13 - 6, -22), true)
    landed = landed + 1
  end
  wait_for_battle("over", 300)
  local log, result = battle_log(), battle_outcome():match("^.-%%") -- The loot grows between two scans.
  set_frame_rate(30)
  go_home()
  return log, result
end

local slowLog, slowResult = fight(5)
local fastLog, fastResult = fight(240)
expect("the result", fastResult, slowResult)
-- The end is noticed once a frame, so a long last frame holds a few more steps.
expect("the same log", slowLog:sub(1, #fastLog) == fastLog, true)
