/*
 * Gives a player 5000 points, above the 4000 that rank 2 needs, and expects the end-of-game
 * evaluation to raise the level and open the RankUp panel.
 */
using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.Tests.Match;

public class PromotionTests : MatchTest
{
    [Fact]
    public void A_player_with_enough_points_sees_the_new_rank_on_the_main_menu()
    {
        var player = PlayerDataManager.Instance!.GetPlayerData("")!;
        player.Points = 5000;
        PlayerDataManager.Instance.StartRoutine(ScoreManager.CoStartEvaluteNextLevel(endGame: true, autoSave: false));
        GameLoop.StepFor(1);
        Assert.Equal((2, "RankUp"), (player.Level, Windows.currentPanel!.Name));
    }
}
