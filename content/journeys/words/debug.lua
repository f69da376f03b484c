local first_row = "UIFormDebugPanel/#button"

function open_debug_menu_by(act)
    try_for(first_row, "the gesture", act, 5)
    settle()
end

-- A swipe from the left edge
function open_debug_menu() open_debug_menu_by(function() drag(20, 300, 220, 300) end) end

-- Only the rows with this text in their names are left in it.
function search_debug_menu(text)
    tap("UIFormDebugPanel/#Search")
    type_text(text)
    settle()
end

-- Nothing else in the game leads to the inbox as it was before.
function open_older_inbox()
    wait_for_base()
    open_debug_menu()
    search_debug_menu("InboxOld")
    tap("UIFormDebugPanel/=FormInboxOld")
end

-- Opens the debug menu, and presses the first row whose path and name hold these words.
function use_debug_row(words)
    open_debug_menu()
    local number = 1
    while not debug_row(number):find(words, 1, true) do
        if debug_row(number) == "" then error("no row " .. words) end
        number = number + 1
    end
    press_debug_row(number)
end
