using Ironvale.Content.Scenes;
using Ironvale.Match;
using Ironvale.Match.Rules;

namespace Ironvale.EndToEnd.Battle;

/// <summary>The real program with one change: three kills win a free-for-all, so that a test soon sees its end.</summary>
internal static class ShortBattles
{
    public const string Role = "-shortBattles";

    public static int Run(string[] arguments)
    {
        Scenes.Changed += static _ => new SceneObject("Referee").Add<Referee>();
        return (int)typeof(StartScene).Assembly.EntryPoint!.Invoke(null, [arguments])!;
    }

    private sealed class Referee : Component
    {
        protected override void OnFrame()
        {
            if (GameManager.Instance is { state: GameState.Playing, rulesProcessor: FreeForAll rules })
                rules.killLimit = 3;
        }
    }
}
