-- situation: outpost
-- A battle is the same however many frames a second has.
wait_for_map()
scan("Kestrel")
set_frame_rate(240)
deploy_army(-22)
finish_battle()
local log, outcome = battle_log(), battle_outcome()
set_frame_rate(30)
wait_for_checker()
go_home()

set_frame_rate(5)
watch_replay(tonumber(last_raid("id")), 1)
expect("the outcome", battle_outcome(), outcome)
expect_log("the log", log)
