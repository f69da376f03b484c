-- situation: camp
-- The player hears what the wrecked ship lacks. Under a better command center a tap repairs it.
-- cannot bear work: it needs its minerals for an upgrade of its own
wait_for_base()
local ship = object_of(90200)
tap("UIFormUnitsLimit/Button")
wait_for_object("UIFormArmyManagement")
settle()
tap("UIFormArmyManagement/#EnergyManagementWidget/#GoButton")
wait_until("the ship below the counters", function() return place_of_object(ship).y < 570 end, 20)
settle()
tap_object(ship)
settled_picture("lacking")
tap("UIFormMessageBox/#Yes")
settle()

for _ = 1, 3 do -- ten minutes without a command would end the session
    pass(200)
    command("collect", object_of(30300), {})
end
local center = object_of(40100)
command("upgrade", center, {})
finish(center)
close_effects()
look_at_cell(world("map", ship, "x"), world("map", ship, "y"))
settle()
tap_object(ship)
settled_picture("repaired")
expect("the ship", world("map", ship, "code"), 90101)
wait_until_sent()
