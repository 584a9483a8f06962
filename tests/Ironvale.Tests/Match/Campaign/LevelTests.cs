/*
 * Takes a made-up level through its whole life: start, loss, continue, loss, replay, loss and
 * return to the lobby. The nested Mission replaces real rules and counts the calls it receives,
 * which tells a continued level from a restarted one. The local Lose ends the play and waits for
 * the result, and has to run before each choice of how to go on.
 */
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Tests.Match;

public class LevelTests : MatchTest
{
    [Fact]
    public void A_level_is_played_alone_and_can_be_continued_played_again_and_left()
    {
        var level = new SceneItemDetail
        {
            itemId = "test",
            sceneName = Map,
            rulesProcessor = new Template("Mission", static rules => rules.Add<Mission>()),
        };
        GameSettings.Instance!.singlePlayerMapList.itemList.Add(level);
        LobbyManager.Instance!.CreateSinglePlayerGame(level);
        LobbyManager.Instance.startSinglePlay("");
        StepUntil(IsPlaying, 20);
        var match = GameManager.Instance!;
        var mission = (Mission)match.rulesProcessor!;
        Assert.Equal((Own, ""), (Assert.Single(GameManager.s_Tanks), Own.GetName()));

        Lose();
        match.HandleContinueGame();
        StepUntil(IsPlaying);
        // Continuing calls Continue but not MatchStart, so Starts stays at 1.
        Assert.Equal((1, 1), (mission.Starts, mission.Continues));

        Lose();
        match.HandlePlayAgain();
        StepUntil(IsPlaying);
        // Playing again is a new start: Starts rises to 2 while Continues keeps its 1.
        Assert.Equal((2, 1), (mission.Starts, mission.Continues));

        // Points of the round are earned before the loss and must still reach the player's data in
        // the lobby.
        PlayerDataManager.Instance!.AddRoundPoints("", 70);
        Lose();
        match.HandleEndGame();
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.Equal(70u, PlayerDataManager.Instance.GetPlayerData("")!.Points);
        Assert.Empty(Complaints);

        void Lose()
        {
            mission.Lose();
            // MatchOver is merely a flag that IsEndOfRound reports, so the game loop has to run
            // until the match reacts.
            StepUntil(() => match.nextState == GameState.EndGame);
            // The player looks at the result for some seconds before choosing how to go on.
            GameLoop.StepFor(4);
        }

        static bool IsPlaying() => GameManager.Instance is { state: GameState.Playing };
    }

    private sealed class Mission : RulesProcessor
    {
        public int Starts { get; private set; }

        public int Continues { get; private set; }

        public void Lose() => MatchOver = true;

        public override void MatchStart() => Starts++;

        /// <summary>
        /// Without this reset the flag of the last loss would end the new round at once.
        /// </summary>
        public override void StartRound() => MatchOver = false;

        public override void Continue()
        {
            Continues++;
            MatchOver = false;
        }

        public override bool IsEndOfRound() => MatchOver;
    }
}
