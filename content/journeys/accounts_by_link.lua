-- The program was started by the link of the first player in accounts.lua.
wait_for_home()
expect("the collector", world("map", "2", "x"), 10)
