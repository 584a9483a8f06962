/*
 * Checks that a MachineLock has one holder at a time, even within one process, and is free again
 * once disposed.
 */
namespace Ironvale.Engine.Tests.Platform;

public class MachineLockTests : World
{
    [Fact]
    public void Only_one_program_at_a_time_holds_a_lock()
    {
        var path = DataFolder.File("locks/one");
        using (var first = MachineLock.TryTake(path))
        {
            Assert.NotNull(first);
            Assert.Null(MachineLock.TryTake(path));
        }
        using var next = MachineLock.TryTake(path);
        Assert.NotNull(next);
    }

    [Fact]
    public void A_second_game_learns_that_the_data_folder_is_in_use()
    {
        // DataFolder.Claim uses this same file, so holding it plays the part of another running
        // game.
        using var other = MachineLock.TryTake(DataFolder.File("in-use"));
        Assert.NotNull(other);
        Assert.False(DataFolder.Claim());
    }
}
