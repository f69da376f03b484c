-- situation: camp
-- The first start, on a line that scripts/stories.py cuts.
announce_bad_line()
wait_for_home()
expect("what is in the way of the gift", take_message(), "")
wait_until_sent()
expect("spice", world("user", "resources", "spice"), 150)
