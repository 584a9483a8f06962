/*
 * Checks what the player is told when progress can't be saved, and that nothing is lost once
 * saving works again. The constructor saves once and then locks the save file, so later saves fail
 * until a test disposes the lock. Coins are earned with automatic saving, and the helper that
 * waits for the save also steps the loop before the toasts are read. Two tests end with a restart,
 * which shows that the coins really reached the disk.
 */
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.UI;

public sealed class FullDiskTests : ScreenTest
{
    private const string Warning = "Your progress can't be saved: the disk is full or write-protected.\nThe game keeps trying.";

    private readonly FileStream obstacle;

    public FullDiskTests()
    {
        // The file must exist before FileMode.Open can lock it, and this save must be over before
        // the lock is taken.
        PlayerDataManager.Instance!.SaveDataAsync();
        FinishSaving();
        // A file that another program uses makes saving fail, as a full disk would.
        obstacle = new FileStream(JsonSaver.GetSaveFilename(), FileMode.Open, FileAccess.Read, FileShare.None);
    }

    public override void Dispose()
    {
        // The lock goes first, so that the base class can clean up. A test may have released it
        // already, but disposing a FileStream twice does no harm.
        obstacle.Dispose();
        base.Dispose();
    }

    [Fact]
    public void The_player_reads_that_progress_cant_be_saved_and_it_is_saved_as_soon_as_there_is_room()
    {
        Earn(70);
        Assert.True(WindowsManager.ExistToast(Warning));
        GameLoop.StepFor(60);
        // The warning is a passing toast: after a minute it is gone, though saving still fails.
        Assert.False(WindowsManager.ExistToast(Warning));
        obstacle.Dispose();
        // Nothing new is earned here, so the game must try again by itself, within 11 rounds of
        // one second each.
        for (var second = 0; second < 11 && !WindowsManager.ExistToast("Your progress is saved again."); second++)
        {
            GameLoop.StepFor(1);
            FinishSaving();
        }
        Assert.True(WindowsManager.ExistToast("Your progress is saved again."));
        Restart();
        Assert.Equal(70, PlayerDataManager.Instance!.Currency);
    }

    [Fact]
    public void The_warning_disappears_with_the_first_save_that_works()
    {
        Earn(70);
        obstacle.Dispose();
        Earn(5);
        GameLoop.StepFor(1);
        Assert.False(WindowsManager.ExistToast(Warning));
        Assert.True(WindowsManager.ExistToast("Your progress is saved again."));
    }

    [Fact]
    public void A_player_who_quits_reads_first_that_progress_would_be_lost()
    {
        Earn(70);
        Quit();
        Assert.Equal((true, false), (Windows.AnyModalActive(), GameLoop.IsQuitting));
        // The file is still locked, so this attempt fails too: the question stays and the game
        // doesn't quit.
        Click("First");
        Assert.Equal((true, false), (Windows.AnyModalActive(), GameLoop.IsQuitting));
        obstacle.Dispose();
        Click("First");
        Assert.True(GameLoop.IsQuitting);
        Restart();
        Assert.Equal(70, PlayerDataManager.Instance!.Currency);
    }

    [Fact]
    public void A_player_whose_files_belong_to_another_user_reads_that_and_nothing_of_a_full_disk()
    {
        obstacle.Dispose();
        // The system refuses to write to a folder as it refuses to write to another user's file.
        Directory.CreateDirectory(JsonSaver.GetTempSaveFilename());
        Earn(70);
        // Removed right after the failed save, since the folder is only needed for that one
        // attempt.
        Directory.Delete(JsonSaver.GetTempSaveFilename());
        Assert.False(WindowsManager.ExistToast(Warning));
        Assert.True(WindowsManager.ExistToast(
            "Your progress can't be saved: the game isn't allowed to use its own files.\nAllow access, then start the game again."));
    }

    private static void Earn(int coins)
    {
        PlayerDataManager.Instance!.AddCurrency(coins, "Round_M", "a", pAutoSave: true);
        FinishSaving();
    }

    /// <summary>
    /// Saving runs beside the game loop. The wait lets it end, and the step lets the game react to
    /// the result.
    /// </summary>
    private static void FinishSaving()
    {
        PlayerDataManager.Saving.Wait();
        GameLoop.Step();
    }

    private void Quit()
    {
        Click("Quit");
        GameLoop.StepFor(0.5);
        Click("Quit");
        GameLoop.StepFor(0.5);
    }
}
