using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.UI;

public sealed class FullDiskTests : ScreenTest
{
    private const string Warning = "Your progress can't be saved: the disk is full or write-protected. The game keeps trying.";

    private static readonly string Obstacle = JsonSaver.GetTempSaveFilename();

    public FullDiskTests()
    {
        FinishSaving();
        // A folder in place of the temporary file makes saving fail, as a full disk would.
        Directory.CreateDirectory(Obstacle);
    }

    public override void Dispose()
    {
        if (Directory.Exists(Obstacle))
            Directory.Delete(Obstacle);
        base.Dispose();
    }

    [Fact]
    public void The_player_reads_that_progress_cant_be_saved_and_it_is_saved_as_soon_as_there_is_room()
    {
        Earn(70);
        Assert.True(WindowsManager.ExistToast(Warning));
        GameLoop.StepFor(60);
        Assert.False(WindowsManager.ExistToast(Warning));
        Directory.Delete(Obstacle);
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
        Directory.Delete(Obstacle);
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
        Click("First");
        Assert.Equal((true, false), (Windows.AnyModalActive(), GameLoop.IsQuitting));
        Directory.Delete(Obstacle);
        Click("First");
        Assert.True(GameLoop.IsQuitting);
        Restart();
        Assert.Equal(70, PlayerDataManager.Instance!.Currency);
    }

    private static void Earn(int coins)
    {
        PlayerDataManager.Instance!.AddCurrency(coins, "Round_M", "a", pAutoSave: true);
        FinishSaving();
    }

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
