-- situation: trial
-- The trial of a land ends while he plays. He is told, and goes back to his own.
wait_for_map()
pass(60)
wait_for_object("UIFormMessageBox/#Yes", 60)
pass(1)
rest(0.5)
picture("told")
tap("UIFormMessageBox/#Yes")
wait_until("his own land", function() return world("user", "asteroid_skin", "frost") == 0 end, 60)
wait_until_sent()
wait_for_map()
