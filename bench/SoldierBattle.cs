using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Objects;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.Bench;

/// <summary>A match of twelve tanks and forty soldiers. Soldiers who fall are replaced immediately.</summary>
public sealed class SoldierBattle : Measurement
{
    // A minute with many deaths costs two or three times as much as a quiet one, so several minutes are measured.
    private const int Seconds = 300;
    private const int SoldiersOfEachSide = 20;

    public override string Question => "How fast does a match with forty soldiers run?";

    public override void Run()
    {
        Battle.StartServer();
        Reserves? reserves = null;
        Battle.Begin("LanternBay", match => reserves = new SceneObject("Reserves").Add(new Reserves { Match = match }));

        var frames = Seconds * GameLoop.FramesPerSecond;
        var alive = 0.0;
        var sentBefore = reserves!.Sent;
        var (seconds, bytes) = CostOf(() =>
        {
            for (var frame = 0; frame < frames; frame++)
            {
                Step();
                alive += Soldier.s_Soldiers.Count(static one => one.Object.ActiveInTree && !one.health.IsDeath());
            }
        });
        Report("simulated seconds per second of processor time", Seconds / seconds, "x", "40 or more");
        Report("soldiers alive", alive / frames, "", "40");
        Report("soldiers who fall per second", (reserves.Sent - sentBefore) / (double)Seconds, "");
        Report("bytes allocated per frame", bytes / (double)frames, "B");
        Report("memory in use", GC.GetTotalMemory(forceFullCollection: true) / 1e6, "MB", "120 or less");
    }

    /// <summary>Sends a new soldier for each one who falls.</summary>
    private sealed class Reserves : Component
    {
        public GameManager Match { get; set; } = null!;

        public int Sent { get; private set; }

        protected override void OnFrame()
        {
            Fill(SoldierType.Military, Match.m_TeamASpawPoints!);
            Fill(SoldierType.Terrorist, Match.m_TeamBSpawPoints!);
        }

        private void Fill(SoldierType kind, SceneObject posts)
        {
            var missing = SoldiersOfEachSide - Soldier.s_Soldiers.Count(one =>
                one.Object.ActiveInTree && one.GetSoldierType == kind && !one.health.IsDeath());
            Sent += missing;
            for (var i = 0; i < missing; i++)
                new Squad(kind, 1, posts.Children[i % posts.Children.Count].Position).Place().Destroy();
        }
    }
}
