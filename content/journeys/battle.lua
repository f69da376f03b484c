-- situation: outpost
-- The battle, its replays and the checker agree, and the server credits the loot.
-- cannot bear attacks: it counts what a battle brings
wait_for_map()
scan("Kestrel")
local minerals, experience = world("user", "resources", "minerals"), world("user", "stats", "exp")
picture("battle_scan")
deploy_army(-22)
pass(20)
picture("battle_fight")
finish_battle()
local log, outcome = battle_log(), battle_outcome()
tell(outcome)
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")
expect("a victory", tonumber(last_raid("stars")) > 0, true)
go_home()
expect("the minerals", world("user", "resources", "minerals"), minerals + tonumber(last_raid("attacker_minerals")))
expect("the experience of its stars", world("user", "stats", "exp") > experience, true)

for _, speed in ipairs({ 1, 2, 4 }) do
    watch_replay(tonumber(last_raid("id")), speed)
    expect_log("the log at speed " .. speed, log)
    expect("the outcome at speed " .. speed, battle_outcome(), outcome)
    go_home()
end
