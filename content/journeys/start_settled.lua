-- situation: settled
wait_for_map()
expect("the command center", world("map", 1, "code"), 40107)
pass(5)
wait_until_sent()
picture("settled")
