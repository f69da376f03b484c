-- situation: veteran
-- The debug menu shows the player's ships one after another in a stored battle, and then comes home.
announce("Not prewarmed") -- A simulation is how one learns what to prewarm.
wait_for_base()
use_debug_row("/Simulate ship/Ship 90100")
wait_until("the first ship", function() return battle_stage() == "running" end, 100)
for _ = 1, 100 do
    if battle_stage() == "none" then break end
    pass(2)
end
wait_for_base()
