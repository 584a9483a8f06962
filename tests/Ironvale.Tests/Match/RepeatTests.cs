using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Tests.Match;

public class RepeatTests
{
    /// <summary>
    /// Equal courses keep the result of a test independent of the tests before it, and make every failed fight repeatable.
    /// </summary>
    [Fact]
    public void A_fight_takes_the_same_course_whatever_the_program_has_done_before() => Assert.Equal(Fight(), Fight());

    private static string Fight()
    {
        using var game = new Session();
        return game.Fight();
    }

    private sealed class Session : MatchTest
    {
        /// <summary>Describes where all networked objects are in each second of a fight.</summary>
        public string Fight()
        {
            LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName("WHITE_WOLF")!);
            LobbyManager.Instance.startSinglePlay("");
            StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
            Own.m_Instance.Add(new CodePlayer());
            var course = new List<string>();
            for (var second = 0; second < 20; second++)
            {
                GameLoop.StepFor(1);
                course.AddRange(NetServer.Objects.Select(one => $"{second} s: {one.Object.Name} {one.Object.Position}"));
            }
            return string.Join('\n', course);
        }
    }
}
