-- situation: outpost
-- With the right word and a yes his account goes, and the game ends by itself.
wait_for_base()
tap("UIFormSettingsButton/Button")
settle()
tap("UIFormSettings/#Delete")
settle()
tap("UIFormMessageInputYesNo/#Input")
type_text("ACCEPT")
tap("UIFormMessageInputYesNo/#ApplyButton")
settle()
tap("UIFormMessageBox/#Yes")
wait_until("the end of the game", function() return false end)
