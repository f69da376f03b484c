-- situation: settled
-- A new Command Centre shows what it allows. The player reads on when the building that he has selected is ready, too.
-- cannot bear work: both buildings need his builders
wait_for_base()
receive("minerals 90000, uranium 90000")
local storage = object_of(30400)
command("upgrade", storage)
tap_object_for("30400_finish_now", storage)
command("upgrade_by_itself", 0, { building = 1, seconds = 1 })
wait_for_object("UIFormOpenObjectEffect/#Next", 20)
finish(storage)
rest(1)
expect("whether he still reads", sees("UIFormOpenObjectEffect/#Next"), true)
close_effects()
