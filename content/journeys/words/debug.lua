-- Opens the debug menu, and presses the first row whose path and name hold these words.
function use_debug_row(words)
    drag(20, 300, 220, 300)
    wait_for_object("UIFormDebugPanel/#button")
    local number = 1
    while not debug_row(number):find(words, 1, true) do
        if debug_row(number) == "" then error("no row " .. words) end
        number = number + 1
    end
    press_debug_row(number)
end
