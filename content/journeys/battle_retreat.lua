-- situation: veteran
-- The checker's battle ends no sooner and no later than the player's, whatever happens when he calls his army back.
local function expect_verdict()
    wait_for_checker()
    expect("the verdict", last_raid("is_checked"), "True")
end

-- A deploy among the buildings is refused when its time comes, and is then the last thing that has happened.
wait_for_map()
scan("Thorne")
deploy_army(-22, 3)
pass(3.15)
expect("the request for one more unit", try_deploy(300, 0, 0), true)
surrender()
finish_battle()
expect_verdict()
go_home()

-- The last building mostly falls while the army already retreats.
scan("Kestrel")
deploy_army(-22, 60)
wait_until("a base that is nearly gone", function()
    return tonumber(battle_outcome():match("(%d+)%%")) >= 93
end, 200)
surrender()
finish_battle()
expect_verdict()
