using System.Numerics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Bench;

/// <summary>
/// Battles with bots in several modes on each map, in which the distance that each tank moves in a physics step is compared with
/// its speed. "-log 1" prints the place of each tank that leaps or is stuck. "-battles" sets how many battles there are on each
/// map, "-seconds" their greatest length, and "-seed" the random numbers of the first battle.
/// </summary>
public sealed class Leaps : FaultSearch
{
    private readonly TankCourses courses = new();

    public override string Question => "Do tanks leap or get stuck in battles?";

    protected override void Search(string map)
    {
        Battle.StartServer();
        for (var battle = 0; battle < Option("-battles", 10); battle++)
            Play(map, battle);
        Report("minutes of driven tanks", courses.TankSeconds / 60, "min");
        ReportFaults("steps longer than the speed allows by 10 cm", courses.Leaps);
        ReportFaults("tanks that stood for 8 s though they drove", courses.Held);
    }

    private void Play(string map, int battle)
    {
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        RandomSource.Shared.Seed(Option("-seed", 1) + battle);
        var settings = GameSettings.Instance!;
        LobbyManager.Instance!.PlayAgainstBots(map, battle % settings.modeList.Count);
        settings.updateMathGame(settings.currentMatchGame with { MaxSize = Battle.Places });
        Battle.StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        InputFeed.Release(Key.W);
        InputFeed.Press(Key.W);
        courses.BeginMatch();
        var end = Clock.GameTime + Option("-seconds", 120);
        while (Clock.GameTime < end && GameManager.Instance is { gameIsFinished: false })
        {
            GameLoop.Step(Clock.PhysicsStep);
            courses.Watch();
        }
        if (GameManager.Instance is { gameIsFinished: false } match)
            match.ExiteGame(abandon: true);
    }
}
