-- situation: veteran
wait_for_map()
expect("the command center", world("map", 1, "code"), 40112)
pass(5)
wait_until_sent()
picture("veteran")
