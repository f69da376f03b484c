-- situation: camp
-- What helps a player whose command is refused: a builder that is freed for spice, then an arrow that points at the
-- building that he has to upgrade first, and at its button.
-- cannot bear work: a better Command Centre would refuse nothing
wait_for_map()
wait_until("the tool of the base", has_root_tool)
pass(3)
wait_until_sent()
local extractor, tank = object_of(30300), object_of(30200)
order_upgrade(extractor)
order_upgrade(object_of(30400))
wait_until_sent()
rest(1) -- The base shows the two as being built.
order_upgrade(tank)
tap("UIFormMessageBox/#Yes")
wait_until("an upgrade by the builder that was freed", function() return world("map", tank, "code") == 30202 end, 5)
pass(20)
wait_until_sent()

order_upgrade(extractor)
tap("UIFormMessageBox/#Yes")
wait_for_object("UIFormCursorMarker/#Arrow")
rest(1)
tap("UIFormCursorMarker/#Arrow")
rest(1)
tap("UIFormCursorMarker/#Arrow")
wait_for_object("UIFormInfoAndUpgrade")
