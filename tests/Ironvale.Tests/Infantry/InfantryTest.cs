using Ironvale.Combat.Weapons;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Tests.Combat;

namespace Ironvale.Tests.Infantry;

/// <summary>
/// Base of infantry tests: a server with a plain a hundred metres wide, on which tests place the game's own soldiers.
/// </summary>
public abstract class InfantryTest : BattleTest
{
    /// <summary>A behaviour tree that does nothing.</summary>
    internal static readonly TreeAsset Idle = TreeAsset.Read(
        "idle", """{ "variables": { "GoPoint": "vector", "Stoped": "bool", "State": "int" }, "run": { "Repeat": [{ "Wait": 1 }] } }""");

    protected InfantryTest(bool withClient = false)
    {
        Field.Place();
        Serve(withClient);
    }

    protected static Soldier Place(
        Vector3 at = default, SoldierType kind = SoldierType.Military, Weapon weapon = Weapon.none, TreeAsset? mind = null,
        Soldier.SoldierState state = Soldier.SoldierState.Patrol) =>
        NetworkSpawnSoldierAtPoint.Spawn(
            Infantryman.Template, false, kind, 0, weapon, 0, state, mind ?? Idle, at, Quaternion.Identity, null, default);
}

/// <summary>The floor and the managers that soldiers need on every device.</summary>
internal static class Field
{
    public static void Place()
    {
        var services = new SceneObject("services");
        services.Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        services.Add(new SoldierLibrary { m_List = SoldierEntry.ReadAll() });
        var match = new SceneObject("match");
        match.Add<NetObject>();
        match.Add<GameManager>();
        new SceneObject("ground") { Layer = GameLayers.Ground }
            .Add(new BoxCollider { Size = new Vector3(100, 2, 100), Centre = new Vector3(0, -1, 0) });
        NavigationMesh.Current = new NavigationMesh([NavigationShape.Box(new(0, -1, 0), new(100, 2, 100))]);
    }
}
