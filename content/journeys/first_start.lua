-- situation: camp
wait_for_home()
expect("the command center", world("map", "1", "code"), 40101)
expect("the tutorial", world("user", "tutor", "completed"), 1)
expect("messages", messages(), 1)
expect("what is in the way of the gift", take_message(), "")
expect("spice", world("user", "resources", "spice"), 150)
wait_until_sent()
picture("home")
