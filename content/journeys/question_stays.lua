-- situation: outpost
-- The player is asked whether he wants to finish his mine's upgrade for spice. Work elsewhere ends, and the question
-- stays. It goes when there is nothing left to finish.
-- cannot bear hurry: the journey itself ends the work
wait_for_map()
local mine, other = object_of(30100), object_of(30200)
for _, building in ipairs({ mine, other }) do
    run_command("upgrade_by_itself", 0, { building = building, seconds = 3600 })
end
tap_object_for("30100_finish_now", mine)
tap("30100_finish_now")
wait_for_object("UIFormMessageBox/#Yes")
run_command("end_work", 0, { building = other })
wait_until("the end of the other work", function() return world("map", other, "state") == 2 end)
rest(1)
expect("the question", sees("UIFormMessageBox/#Yes"), true)
run_command("end_work", 0, { building = mine })
wait_until_closed("UIFormMessageBox")
wait_until_sent()
