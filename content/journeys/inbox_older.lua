-- situation: settled
-- A tester opens the older inbox: a letter that is answered leaves it, and one that leads elsewhere closes it.
open_older_inbox()
wait_for_object("UIFormInbox/#InboxMessagesScrollList/=Join")
pass(1)
scroll_to("UIFormInbox/#InboxMessagesScrollList/=Join")
local count = messages()
tap("UIFormInbox/#InboxMessagesScrollList/=Join")
wait_until("the letter has gone", function() return messages() < count end, 10)
wait_until_sent()
wait_until("its place has closed", function() return not sees("UIFormInbox/#InboxMessagesScrollList/=Join") end, 5)
tap("UIFormInbox/#InboxMessagesScrollList/=Show")
wait_until_closed("UIFormInbox")
