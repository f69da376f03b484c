-- situation: newcomer
wait_for_map()
expect("the command center", world("map", 1, "code"), 40101)
pass(5)
wait_until_sent()
picture("newcomer")
