local first_row = "UIFormDebugPanel/#button"

-- What comes over the screen at that moment takes a swipe or a tap, and a tester tries again.
function open_debug_menu_by(act)
    for _ = 1, 3 do
        act()
        local is_late = deadline(5)
        while not sees(first_row) and not is_late() do coroutine.yield() end
        if sees(first_row) then break end
    end
    wait_for_object(first_row)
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
