using System.Numerics;
using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Bench.Matches;

/// <summary>
/// Measures how much the camera moves and zooms while a scripted player fights on each map, or with "-levels" in each level of
/// the campaign. "-seconds" sets the greatest length on each map, "-seed" the random numbers, and "-player" which of the
/// <see cref="PadPlayers"/> fights.
/// </summary>
public sealed class CameraMoves : Measurement
{
    // Players don't notice it when the size of the picture changes by a smaller factor.
    private const float Swing = 1.2f;

    // A player below this speed in metres per second stands and aims; one above the other speed drives.
    private const float Standing = 0.5f;
    private const float Driving = 3;

    // Seconds in which the picture may come to rest after the player has stopped.
    private const float Stop = 0.5f;

    // The share of the picture's height that the match's displays cover at its top.
    private const float Displays = 0.14f;

    // Enemies within this many metres can hit the player.
    private const float Near = 25;

    private readonly List<float> sizes = [];
    private readonly List<float> growths = [];
    private readonly List<float> offsets = [];
    private readonly List<float> drifts = [];
    private readonly List<float> slides = [];
    private readonly List<float> views = [];
    private int turns;
    private int nearEnemies;
    private int hiddenEnemies;
    private int coveredEnemies;
    private bool isGrowing;

    public override string Question => "How calm is the battle's picture, and where in it is the player's tank?";

    public override void Run()
    {
        Battle.StartGame();
        Window.Resize(1280, 720);
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        if (StartOptions.Has("-levels"))
            WatchLevels();
        else
            WatchMaps();
        var minutes = sizes.Count / 60.0 / GameLoop.FramesPerSecond;
        Report("changes between nearer and farther", turns / minutes, "a minute");
        Report("half of the picture's height", sizes.Average(), "m");
        ReportSpread("its growth or shrinkage", growths, "% a second");
        ReportSpread("the player's drift through it", drifts, "% of its height a second");
        ReportSpread("the player's way from its middle to its edge", offsets, "%");
        ReportSpread("how fast it slides while the player stands", slides, "% of its height a second");
        Report("metres in it ahead of a driving player", views.Average(), "m");
        Report("  in the worst twentieth of the time", views.Order().ElementAt(views.Count / 20), "m");
        Report("enemies nearby that are outside it", 100.0 * hiddenEnemies / nearEnemies, "%");
        Report("enemies nearby at its top, where displays are", 100.0 * coveredEnemies / nearEnemies, "%");
    }

    private void WatchMaps()
    {
        var maps = GameSettings.Instance!.multiPlayerMapList.itemList.FindAll(static map =>
            map.enabled && map.sceneName != GameConsts.K_RANDOM_SCENE);
        foreach (var map in maps)
            Watch(map.sceneName, () => Battle.Play(map.sceneName, killLimit: int.MaxValue));
    }

    private void WatchLevels()
    {
        foreach (var level in GameSettings.Instance!.singlePlayerMapList.itemList.FindAll(static level => level.enabled))
        {
            Watch(level.itemId, () =>
            {
                LobbyManager.Instance!.CreateSinglePlayerGame(level);
                LobbyManager.Instance.startSinglePlay("");
                Battle.StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
            });
        }
    }

    private static void ReportSpread(string what, List<float> shares, string unit)
    {
        Report(what, 100 * shares.Average(), unit);
        Report("  in the worst hundredth of the time", 100 * shares.Order().ElementAt(shares.Count * 99 / 100), unit);
    }

    private void Watch(string map, Action begin)
    {
        var seed = Option("-seed", 1);
        RandomSource.Shared.Seed(seed);
        begin();
        var player = PadPlayers.Make(StartOptions.ValueOf("-player") ?? "good", seed);
        var (nearest, farthest) = (0f, 0f);
        var last = 0f;
        var lastPlace = Vector2.Zero;
        var lastTank = Vector3.Zero;
        var lastRig = Vector3.Zero;
        var droveAt = 0.0;
        var bornAt = 0.0;
        var turnsBefore = turns;
        var shown = 0;
        var rules = GameManager.Instance!.rulesProcessor!;
        for (var left = Option("-seconds", 120) * GameLoop.FramesPerSecond; left > 0 && !rules.MatchOver; left--)
        {
            player.Play();
            Step();
            if (GameManager.s_Tanks.Find(static tank => tank.isHumanPlayer) is not { IsAlive: true } own
                || CameraControl.ShowsOpening)
            {
                last = 0;
                lastPlace = Vector2.Zero;
                bornAt = Clock.GameTime;
                continue;
            }
            // The picture is still moving to the player's new tank.
            if (!Clock.HasPassed(bornAt, 1))
                continue;
            var camera = Camera.Main!;
            var size = camera.HalfHeight;
            if (last == 0)
                nearest = farthest = size;
            else
                growths.Add(MathF.Abs(size / last - 1) * GameLoop.FramesPerSecond);
            last = size;
            shown++;
            sizes.Add(size);
            var place = camera.WorldToScreen(own.m_Instance.Position);
            var seen = new Vector2(place.X, place.Y) / Window.Height;
            // The camera itself also trembles with explosions.
            var rig = camera.Object.GetInAncestors<CameraControl>()!;
            var moved = (own.m_Instance.Position - lastTank) with { Y = 0 };
            var speed = moved.Length() * GameLoop.FramesPerSecond;
            lastTank = own.m_Instance.Position;
            if (lastPlace != Vector2.Zero)
            {
                var drift = Vector2.Distance(seen, lastPlace) * GameLoop.FramesPerSecond;
                drifts.Add(drift);
                if (speed > Standing)
                    droveAt = Clock.GameTime;
                else if (Clock.HasPassed(droveAt, Stop))
                    slides.Add(Vector3.Distance(rig.Position, lastRig) * GameLoop.FramesPerSecond / (2 * size));
                if (speed > Driving)
                    views.Add(MetresAhead(camera, own.m_Instance.Position, Vector3.Normalize(moved)));
            }
            lastPlace = seen;
            lastRig = rig.Position;
            var away = Vector2.Abs(new Vector2(place.X / Window.Width, place.Y / Window.Height) * 2 - Vector2.One);
            offsets.Add(MathF.Max(away.X, away.Y));
            Turn(size, ref nearest, ref farthest);
            foreach (var enemy in PadPlayer.Enemies(own).TakeWhile(enemy =>
                Vector3.Distance(enemy.Position, own.m_Instance.Position) < Near))
            {
                nearEnemies++;
                if (!camera.Shows(enemy.Position))
                    hiddenEnemies++;
                else if (camera.WorldToScreen(enemy.Position).Y > (1 - Displays) * Window.Height)
                    coveredEnemies++;
            }
        }
        Report($"  {map}", (turns - turnsBefore) * 60.0 * GameLoop.FramesPerSecond / shown, "changes a minute");
        player.Rest();
        LobbyManager.Instance!.StopClbk();
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        GameLoop.StepFor(1);
    }

    private static float MetresAhead(Camera camera, Vector3 from, Vector3 direction)
    {
        var metres = 0f;
        while (metres < 60 && camera.Shows(from + direction * metres))
            metres++;
        return metres;
    }

    /// <summary>
    /// Counts a change between zooming in and out when the size has come back from its extreme by the factor <see cref="Swing"/>.
    /// </summary>
    private void Turn(float size, ref float nearest, ref float farthest)
    {
        nearest = MathF.Min(nearest, size);
        farthest = MathF.Max(farthest, size);
        if (isGrowing && size * Swing < farthest)
            nearest = size;
        else if (!isGrowing && size > nearest * Swing)
            farthest = size;
        else
            return;
        isGrowing = !isGrowing;
        turns++;
    }
}
