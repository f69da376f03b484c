-- situation: outpost
-- The rules can't tell these lies from the truth, but the checker can.
local lies = {
    { "more damage", function() forge_damage("1", 50) end },
    { "a unit that the player lacks", function() forge_deploy(901, 0, -22) end },
    { "a deploy into the base", function() forge_deploy(101, 0, 0) end },
}
wait_for_map()
for _, lie in ipairs(lies) do
    scan("Kestrel")
    deploy_army(-22, 1)
    pass(2)
    lie[2]()
    surrender()
    finish_battle()
    wait_for_checker()
    expect("the verdict on " .. lie[1], last_raid("is_checked"), "False")
    go_home()
end
