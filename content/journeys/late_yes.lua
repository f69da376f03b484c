-- situation: camp
-- A question stands open while the world begins what it is about. The late Yes neither costs anything nor orders it a
-- second time, which the server would refuse.
-- cannot bear levels: they bring spice
-- cannot bear hurry: a finished center brings a level
wait_for_base()
local center, spice = object_of(40100), has("spice")
order_upgrade(center)
wait_for_object("UIFormMessageBox")
settle()
expect("an upgrade by itself", run_command("upgrade_by_itself", 0, { building = center, seconds = 600 }), "")
for _ = 1, 3 do
    if sees("UIFormMessageBox") then tap("UIFormMessageBox/#Yes") end
    rest(0.5)
end
expect("spice", has("spice"), spice)
expect("the command center", world("map", center, "code"), 40102)
wait_until_sent()
