/*
 * Shows a grid of real battle tanks, one vehicle per row and one share of remaining health per
 * column. Show lays a solid floor, creates the pool and starts a host session, since Place spawns
 * each tank through the server. Place sets the vehicle, colour and durability, and leaves the
 * damage to Hit half a second later, which gives about three seconds for its effects before the
 * picture.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Damaged vehicles: sooty, torn and smoking, and their wrecks.</summary>
public class Damage : Exhibit
{
    private static readonly string[] Shown = ["armorcar", "hornet", "rhino", "porcupine", "mammoth"];
    private static readonly float[] Shares = [0.99f, 0.7f, 0.5f, 0.2f, 0];

    private static readonly int[] Paints = [0x4E8AD0, 0xDE5B44, 0xE8B23A, 0x6F9A4E, 0x9A6FD0];

    public override string About => "vehicles from whole to wrecked";

    public override float SecondsBeforePicture => 3.5f;

    public override void Show()
    {
        Vehicles.PlaceStage(0x9DB07A);
        new SceneObject("Solid") { Layer = GameLayers.Ground }.Add(new BoxCollider
        {
            Centre = new Vector3(0, -1, 0),
            Size = new Vector3(200, 2, 200),
        });
        new SceneObject(Util.k_Pool).Add<Pool>();
        new SceneObject("Session").Add(new NetSession { IsOpenToOthers = false }).StartHost();
        for (var i = 0; i < Shown.Length; i++)
        {
            // The offsets 2 - i and j - 2 centre exactly five rows and five columns, and Paints
            // needs an entry for each vehicle in Shown.
            for (var j = 0; j < Shares.Length; j++)
                Place(Shown[i], new Vector3((j - 2) * 8, 0.05f, (2 - i) * 7.6f), Shares[j], Paints[i]);
        }
        Vehicles.Look(42, 15);
    }

    private static void Place(string vehicle, Vector3 at, float share, int paint)
    {
        var tank = BattleTank.Template.Place(at, Rotations.FromEuler(0, 140, 0));
        NetServer.Spawn(tank);
        tank.Require<LandVehicle>().vehicleID = vehicle;
        // In a match, the game enables each tank that enters it.
        tank.Require<LandVehicle>().Enable();
        var player = tank.Require<PlayerIdentity>();
        player.m_Color.Value = Color.FromRgb(paint);
        player.durability = 100;
        tank.Require<Health>().ExecuteAfterTime(0.5f, () => Hit(tank.Require<Health>(), share));
    }

    private static void Hit(Health health, float share)
    {
        // The defaults come first, because the damage is worked out from startingHealth as it
        // stands after this call.
        health.SetDefaults();
        // A share of 0.7 takes 30 percent of the starting health. For 0 the largest float is used,
        // so that the wreck doesn't depend on an exact match.
        health.TakeDamage(share == 0 ? float.MaxValue : health.startingHealth * (1 - share), null, Weapon.Fire);
    }
}
