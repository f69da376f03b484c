-- situation: camp
-- Answers are lost, late, doubled and broken, and the connection is cut, while a storage is upgraded.
wait_for_home()
for _, fault in ipairs({ '{"Lost": 1}', '{"Late": 1}', '{"Twice": 1}', '{"Malformed": 1}', '{"Cut": 1}' }) do
    faults(fault)
    command("move", 2, { x = world("map", "2", "x") + 1, y = 12 })
    wait_until_sent()
end
expect("the collector's place", world("map", "2", "x"), -1)
faults('{"Cut": 1}')
command("upgrade", 4)
wait_until_sent()
finish(4)
wait_until_sent()
expect("the storage", world("map", "4", "code"), 30202)
expect("builders", world("user", "resources", "builders"), 2)
