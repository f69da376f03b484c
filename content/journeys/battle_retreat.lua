-- situation: veteran
-- The last building falls while the army already retreats. The checker's battle ends no sooner and no later.
wait_for_map()
scan("Kestrel")
deploy_army(-22, 60)
wait_until("a base that is nearly gone", function()
    return tonumber(battle_outcome():match("(%d+)%%")) >= 93
end, 200)
surrender()
finish_battle()
wait_for_checker()
expect("the destruction", battle_outcome():match("%d+%%"), "100%")
expect("the verdict", last_raid("is_checked"), "True")
