using Ironvale.Combat.Items;
using Ironvale.Content.Items;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Crates beside the road that contain green smoke. When one breaks, its smoke calls a jet that attacks the place.
/// </summary>
internal static class SmokeCrates
{
    public static void Place(HeightField land, params (float X, float Z)[] places)
    {
        var crates = new SceneObject("Smoke crates");
        foreach (var (x, z) in places)
            new SceneObject("Place", crates).Position = land.On(x, z);
        crates.Add(new NetworkSpawnPrefabInChield { m_PreFab = SupplyCrate.Template })
            .onSpawn.Add(static crate => crate.Require<PeakupCrate>().onDestroyCrate += Smoke);
    }

    private static void Smoke(SceneObject crate) =>
        NetServer.Spawn(Pool.Require(Util.k_Pool).Take(Projectiles.GreeSmokeGranade, crate.Position));
}
