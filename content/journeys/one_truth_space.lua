-- situation: explorer
-- He wins a mission, and defends a base against pirates: the panel and the result tell the same, and so do his stores.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
wait_for_map()
fly_out()
press_on_asteroid(asteroid(500003))
wait_for_battle("ready")
compare_battle(-22, wait_for_space)

local besieged = asteroid(500212)
look_at_cell(-12, -9)
press_on_asteroid(besieged)
wait_until("the waves", function() -- His advisers speak first.
    if sees("UIFormDialogs") and story_waits() then go_on_with_story() end
    return battle_stage() == "running"
end)
compare_defence()
