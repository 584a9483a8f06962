/*
 * Builds the desert map, then places three tanks, a drone, a rocket launcher, a manned gun, smoke
 * and two helicopters around one middle point. Battlefield.Begin has to come first, because it
 * makes the pool and starts the network session that the later calls use. The crates come from a
 * component that sets up its spawner in its first frame.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Models;
using Ironvale.Content.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Infantry;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Aircraft, crates and placed equipment in one fight in the desert.</summary>
public class Arsenal : Exhibit
{
    /// <summary>
    /// The camera looks just above this point and On measures from it, so changing it moves the
    /// whole scene together.
    /// </summary>
    private static readonly Vector3 Middle = new(9, 0, 2);

    public override string About => "all equipment and aircraft in one fight";

    public override float SecondsBeforePicture => 6.2f;

    public override void Show()
    {
        Battlefield.Begin(12, Middle + new Vector3(0, 2, 0), new CopperGulch());
        // The drone and the rocket launcher below are given this tank as their leader, so it has
        // to exist before them.
        var owner = Strengthen(Battlefield.AddTank(Badger.Model, On(-5, -2), 60, 0x2F8BFF));
        Strengthen(Battlefield.AddTank(Boar.Model, On(6, 0.5f), 250, 0xE0523C));
        Strengthen(Battlefield.AddTank(Lynx.Model, On(13, 6), 240, 0xE0523C));
        Battlefield.Place(Drones.Battle, On(-3, 1), 60, owner);
        Battlefield.Place(RocketLauncher.Small, On(-2, -9.5f), 60, owner);
        Battlefield.Man(Battlefield.Place(GunStand.Template, On(5, -8.5f), 40));
        Battlefield.Place(Projectiles.GreeSmokeGranade, On(9, 4), 0);
        Send(On(-6, 20), On(2, 12));
        var hunter = Battlefield.Place(AttackHelicopter.Template, On(14, -6) + Vector3.UnitY * 5, 290);
        hunter.Require<Heli>().RotorPower = 1;
        hunter.Require<Heli>().autoStartBehaviorTree = true;
        new SceneObject("Sky").Add<Sky>();
    }

    /// <summary>
    /// Takes offsets from the middle and lets the land supply the height: On(-5, -2) asks for the
    /// ground at x 4, z 0.
    /// </summary>
    private static Vector3 On(float x, float z) => GulchLand.Land.On(Middle.X + x, Middle.Z + z);

    private static SceneObject Strengthen(SceneObject tank)
    {
        tank.Require<Health>().startingHealth = tank.Require<Health>().currentHealth = 5000;
        return tank;
    }

    /// <summary>
    /// The helicopter starts at "from", which is also its return position.
    /// </summary>
    private static void Send(Vector3 from, Vector3 to)
    {
        var transport = Battlefield.Place(TransportHelicopter.Template, from, 70);
        transport.Require<Heli>().RotorPower = 1;
        // The tree gets its values before it starts, so that even its first step can read them.
        var tree = transport.Require<BehaviourTree>();
        tree.Set("ExtractPoint", to);
        tree.Set("ReturnPosition", from);
        tree.Set("SoldierType", SoldierType.Military);
        tree.Set("NumberSoldiersToSpawn", 5);
        tree.Start();
    }

    /// <summary>Drops crates.</summary>
    private sealed class Sky : Component
    {
        protected override void OnFirstFrame()
        {
            var crates = Object.Add(Supplies.Spawner());
            // With two seconds between drops, crates can already be in the picture at 6.2 seconds.
            // The values are set before the spawner is activated.
            crates.m_dropInterval = 2;
            crates.m_dropRadius = 9;
            crates.ActivateSpawner();
        }
    }
}
