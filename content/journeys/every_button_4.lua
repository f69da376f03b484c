-- situation: showroom
-- cannot bear anything: it looks at what each press changes
wait_for_base()
press_every_button(4, 4)
expect_answers()
