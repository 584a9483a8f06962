/*
 * Runs a small battle with the game's own managers instead of posing models. Show builds the map,
 * the walkable ground, the two pools and the service objects, starts a host session closed to
 * others, and runs one step; only then does it spawn the groups in Sides. Place looks for a
 * walkable spot near the group's centre and hands it to the network spawner, with the soldier set
 * to patrol. The picture is taken after nine seconds, when the groups have had time to meet.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Pooling;
using Ironvale.Foundation;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Soldiers and robbers fight over a village, with police, zombies and a few others.</summary>
public class SoldierSkirmish : Exhibit
{
    /// <summary>
    /// This number only feeds the About text. It has to equal the sum of the counts in Sides: 9 + 5
    /// + 15 + 4 + 4 + 3 = 40.
    /// </summary>
    private const int Soldiers = 40;

    private static readonly (SoldierType Kind, int Count, Vector3 At)[] Sides =
    [
        (SoldierType.Military, 9, new(-16, 0, -4)),
        (SoldierType.MilitaryGree2, 5, new(-12, 0, 10)),
        (SoldierType.Terrorist, 15, new(16, 0, 2)),
        (SoldierType.CityPolice, 4, new(0, 0, -16)),
        (SoldierType.Zumbi, 4, new(2, 0, 17)),
        (SoldierType.Celebration, 3, new(-2, 0, 2)),
    ];

    public override string About => $"a skirmish of {Soldiers} soldiers in a village";

    public override float SecondsBeforePicture => 9;

    public override void Show()
    {
        GameLayers.Define();
        GameLayers.LetShotsPass();
        var map = new LanternBay();
        foreach (var _ in map.BuildScenery())
        {
        }
        new SceneObject("Walkable").Add(new WalkableGround { Area = map.Bounds });
        new SceneObject(Util.k_Pool).Add<Pool>();
        new SceneObject(DecalPool.k_Pool).Add<Pool>();
        var services = new SceneObject("Services");
        services.Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        services.Add(new SoldierLibrary { m_List = SoldierEntry.ReadAll() });
        services.Add<NetObject>();
        services.Add<GameManager>();
        new SceneObject("Session").Add(new NetSession { IsOpenToOthers = false }).StartHost();
        GameLoop.Step();
        foreach (var (kind, count, at) in Sides)
        {
            for (var i = 0; i < count; i++)
                Place(kind, at);
        }
        var turned = Rotations.FromEuler(42, 34, 0);
        var camera = new SceneObject("Camera").Add(new Camera { HalfHeight = 14, ShowsGroundMarks = true });
        map.Light(camera);
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 0, -80), turned), turned);
        camera.Object.Add<AudioListener>();
    }

    private static void Place(SoldierType kind, Vector3 around)
    {
        // Each try picks a new random spot around the centre. After 50 tries without walkable
        // ground the soldier is left out, so the loop can't hang.
        for (var i = 0; i < 50; i++)
        {
            var aside = RandomSource.Shared.InDisc() * 8;
            if (!NavigationMesh.Current.FindNearest(around + new Vector3(aside.X, 0, aside.Y), 3, out var place, 0.5f))
                continue;
            // The view direction comes from the group's centre and not from the soldier's own
            // spot, so a whole group faces the same way, towards the middle of the map: a centre
            // of (-16, 0, -4) gives (16, 0, 4).
            NetworkSpawnSoldierAtPoint.Spawn(
                Infantryman.Template, false, kind, 0, Weapon.randomForSoldier, 0, Soldier.SoldierState.Patrol, null, place,
                Rotations.Look(-around with { Y = 0 }), null, new Rect(-24, -24, 48, 48));
            return;
        }
    }
}
