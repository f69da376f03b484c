wait_for_home()
play_at_random(250)
