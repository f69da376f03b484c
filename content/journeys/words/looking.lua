-- Frames go by, which `pass` does not wait for.
function settle(frames)
    for _ = 1, frames or 40 do coroutine.yield() end
end

-- It takes a picture when all has faded in.
function settled_picture(name)
    settle()
    picture(name)
    settle(2)
end
