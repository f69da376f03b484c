-- situation: brood
-- cannot bear anything: it looks at what each press changes
fly_to_hive()
press_every_button(1, 1)
press_buttons_of("zikkurat", function() tap_place("altar") end)
expect_answers()
