-- situation: outpost
-- cannot bear attacks: it counts his battles
leave_open("UIFormLastAttacks")
wait_for_map()
wait_for_checker()
expect("the battles", raids_counted(), 1)
expect("the victories", world("user", "stats", "win_attacks"), 1)
expect("the verdict", last_raid("is_checked"), "True")
for _ = 1, 30 do -- The window comes after a second of ours.
    if sees("UIFormLastAttacks") then break end
    rest(0.1)
end
settle()
if sees("UIFormLastAttacks") then
    picture("battle_cut_short")
    tell("he reads " .. text_of("UIFormLastAttacks/#ResultText"))
    tap("UIFormLastAttacks/#Ok")
    wait_until_sent()
end
tell("counted " .. last_raid("damage_percent") .. "% minerals " .. world("user", "resources", "minerals"))
