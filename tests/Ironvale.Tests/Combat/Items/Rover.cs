/*
 * Gives tests a networked vehicle without a picture or controls of its own. Both templates go
 * through Build, and Place takes the plain one, sets its layer and spawns it on the server, so one
 * call yields a rover that is ready to be hit.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Tests.Combat.Items;

/// <summary>A simple vehicle: a metal box without gravity, 2 metres wide and 4 long.</summary>
internal static class Rover
{
    public static readonly Template Template = new("test rover", Build);

    /// <summary>A rover that can carry mines.</summary>
    public static readonly Template Loaded = new("loaded rover", static o =>
    {
        Build(o);
        o.Add<SecondaryWeapon>();
    });

    public static SceneObject Place(Vector3 at, int layer = GameLayers.Players)
    {
        // The layer that Build sets is replaced here, before the server spawns the rover.
        var rover = Template.Place(at, prepare: one => one.Layer = layer);
        NetServer.Spawn(rover);
        return rover;
    }

    private static void Build(SceneObject o)
    {
        o.Layer = GameLayers.Players;
        o.Add(new Body { Mass = 1000, UsesGravity = false });
        // The centre is at half the height of 1.5, so the underside lies level with the rover's
        // origin.
        o.Add(new BoxCollider { Centre = new(0, 0.75f, 0), Size = new(2, 1.5f, 4) });
        o.Add(new RegMaterialEfect { material = MaterialEfect.Metal });
        o.Add<NetObject>();
        o.Add<Health>();
        o.Add<PlayerIdentity>();
        o.Add(new CoinsOnDead { m_PrefabEfect = CoinShower.Template });
    }
}
