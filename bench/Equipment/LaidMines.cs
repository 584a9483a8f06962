using System.Numerics;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Engine.Objects;
using Ironvale.Net;

namespace Ironvale.Bench.Equipment;

/// <summary>
/// Lays mines at random places and checks for some seconds that they don't fall through the ground. The option "-mines" sets how
/// many of each kind are laid on each map.
/// </summary>
public sealed class LaidMines : MapSweep
{
    private const int AtOnce = 50;
    private const int Seconds = 15;

    private static readonly ArtefactType[] Kinds =
        [ArtefactType.TankMine, ArtefactType.MineMagnetic, ArtefactType.MineSeek, ArtefactType.MineProximity];

    public override string Question => "Do mines stay on the ground?";

    internal override void Sweep(TestGround ground)
    {
        foreach (var kind in Kinds)
        {
            var laid = 0;
            var gone = 0;
            var fallen = new List<string>();
            for (var left = Option("-mines", 500); left > 0; left -= AtOnce)
            {
                var mines = Lay(ground, kind, Math.Min(left, AtOnce));
                laid += mines.Count;
                for (var second = 0; second < Seconds; second++)
                {
                    GameLoop.StepFor(1);
                    foreach (var mine in mines.Where(static mine => mine.IsThere && !TestGround.IsAboveGround(mine.Position)))
                        fallen.Add($"{mine.LaidAt:0.0} -> {mine.Position:0.0} after {second + 1} s");
                }
                gone += mines.Count(static mine => !mine.IsThere);
                foreach (var mine in mines.Where(static mine => mine.IsThere))
                    mine.Remove();
            }
            ReportFaults($"{kind}: {laid} laid, {gone} gone, below the ground", fallen.Count);
            foreach (var one in fallen.Take(10))
                Console.WriteLine($"    {one}");
        }
    }

    private static List<LaidMine> Lay(TestGround ground, ArtefactType kind, int count)
    {
        var mines = new List<LaidMine>();
        for (var i = 0; i < count; i++)
        {
            var bot = ground.Bots[i % ground.Bots.Count];
            ground.Put(bot, ground.PickPlace());
            if (TestGround.Launch(bot, kind) is { } mine)
                mines.Add(new LaidMine(mine));
            // A mine is armed when its owner leaves it, so it must touch the owner first.
            GameLoop.StepFor(0.1);
        }
        foreach (var bot in ground.Bots)
            ground.Put(bot, ground.PickPlace());
        return mines;
    }

    /// <summary>A mine until it explodes or is removed. Its object may then be used for another mine.</summary>
    private sealed class LaidMine(SceneObject mine)
    {
        private readonly int life = mine.Activations;

        public Vector3 LaidAt { get; } = mine.Position;

        public Vector3 Position => mine.Position;

        public bool IsThere => mine.ActiveInTree && mine.Activations == life && !mine.Require<Explosion>().exploded;

        public void Remove() => Util.RemoveNetworkInstance(mine, pDestroy: false);
    }
}
