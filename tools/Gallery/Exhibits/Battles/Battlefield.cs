using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Effects;
using Ironvale.Content.Maps;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Vehicles;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Foundation;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A plain of sand or a whole map, with everything that fights need, for exhibits without a match.</summary>
internal static class Battlefield
{
    /// <param name="halfHeight">Half the height of the camera's picture, in metres.</param>
    /// <param name="middle">The middle of the picture.</param>
    /// <param name="map">The map; null for a plain.</param>
    public static void Begin(float halfHeight, Vector3 middle = default, BattleMap? map = null)
    {
        GameLayers.Define();
        GameLayers.LetShotsPass();
        new SceneObject(Util.k_Pool).Add<Pool>();
        new SceneObject(DecalPool.k_Pool).Add<Pool>();
        new SceneObject("Events").Add<TimeEventManager>();
        GameCatalogue.Place(new SceneObject("Catalogue"));
        new SceneObject("Inventory").Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        var match = new SceneObject("Match");
        match.Add(new SoldierLibrary { m_List = SoldierEntry.ReadAll() });
        match.Add<NetObject>();
        match.Add<GameManager>();
        new SceneObject("Session").Add(new NetSession { IsOpenToOthers = false }).StartHost();
        if (map is null)
            LaySand();
        else
            foreach (var _ in map.BuildScenery())
            {
            }
        new SceneObject("Ways").Add(new WalkableGround { Area = map?.Bounds ?? new Rect(-60, -60, 120, 120) });

        var rotation = Rotations.FromEuler(46, 34, 0);
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = halfHeight;
        camera.Background = Color.FromRgb(0xECE2D0);
        camera.ShowsGroundMarks = true;
        map?.Light(camera);
        camera.Object.SetPose(middle + Vector3.Transform(new Vector3(0, 0, -80), rotation), rotation);
        camera.Object.Add<AudioListener>();
    }

    private static void LaySand()
    {
        var ground = new SceneObject("Ground") { Layer = GameLayers.Ground, Position = new Vector3(0, -1, 0) };
        ground.Add(new BoxCollider { Size = new Vector3(240, 2, 240) });
        ground.Add(new RegMaterialEfect { material = MaterialEfect.Ground, craterPrefab = Craters.Earth });
        var sand = new MeshBuilder().Vary(0.035f)
            .Ground(new HeightField(110, 110, 2.5f, (_, _) => 0), (_, _) => Color.FromRgb(0xE3AE6C));
        new SceneObject("Sand").Add(new MeshRenderer { Mesh = sand.Build("sand"), Material = Material.Ground });
    }

    /// <summary>Adds a player's tank, which stands still until something drives it.</summary>
    public static SceneObject AddTank(Template look, Vector3 at, float turn, int colour, Action<SceneObject>? prepare = null)
    {
        var tank = BattleTank.Template.Place(at, Rotations.FromEuler(0, turn, 0), prepare: tank =>
        {
            tank.Require<LandVehicle>().m_PrefabRender = look;
            prepare?.Invoke(tank);
        });
        NetServer.Spawn(tank);
        // In a match, the game enables each tank that enters it. Exhibits without a match have to do that themselves.
        tank.Require<LandVehicle>().Enable();
        var player = tank.Require<PlayerIdentity>();
        player.m_Color.Value = Color.FromRgb(colour);
        player.durability = 100;
        return tank;
    }

    /// <summary>Places a networked object from the pool, with its owner if it has one.</summary>
    public static SceneObject Place(
        Template what, Vector3 at, float turn, SceneObject? owner = null, Action<SceneObject>? prepare = null)
    {
        var placed = Pool.Require(Util.k_Pool).Take(what, at, Rotations.FromEuler(0, turn, 0));
        prepare?.Invoke(placed);
        if (owner is not null)
            placed.Require<IOwner>().SetLeader(owner);
        NetServer.Spawn(placed);
        return placed;
    }

    /// <summary>Sends a soldier to a gun half a second later.</summary>
    public static void Man(SceneObject gun) => new SceneObject("Sergeant").Add(new Sergeant { Gun = gun.Require<mg_stand>() });

    private sealed class Sergeant : Component
    {
        public mg_stand Gun { get; set; } = null!;

        protected override void OnFirstFrame() => StartRoutine(Send());

        private IEnumerator<Wait?> Send()
        {
            yield return Wait.Seconds(0.2);
            var soldier = NetworkSpawnSoldierAtPoint.Spawn(
                Infantryman.Template, false, SoldierType.Military, 0, Weapon.AK47, 0, Soldier.SoldierState.Patrol, null,
                Gun.Position - Gun.Object.Forward * 2, Gun.Rotation, null, default);
            yield return Wait.Seconds(0.3);
            // More health keeps the soldier alive in the fight.
            soldier.health.startingHealth = soldier.health.currentHealth = 5000;
            soldier.GoToAttachedWeapon(Gun);
        }
    }
}
