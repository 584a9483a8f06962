/*
 * Sends lorries and helicopters with soldiers to the tanks and checks that they arrive, unload and
 * leave, or do not come at all. Small behaviour trees give the orders: Director, on an object of
 * its own, calls a transport, and Exit makes a truck unload at once. GameManager.AddTank registers
 * the tanks that attract a transport, so it is called before a director starts. The vehicles and
 * soldiers are then found through the static lists of GameManager and Soldier.
 */
using Ironvale.Combat.Damage;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Maps.Campaign;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Combat.Vehicles;

public class TransportTests : EquipmentTest
{
    /// <summary>
    /// The template is a variable, so the same tree can call either kind of transport; a test must
    /// set "What" before it starts the tree.
    /// </summary>
    private static readonly TreeAsset Director = TreeAsset.Read("sender", """
        { "variables": { "What": "template" },
          "run": { "GoTransport": { "PrefabVehicle": "$What", "SoldierType": "Terrorist", "MaxSoldier": 3 } } }
        """);

    /// <summary>
    /// Unloads three soldiers without any journey, for tests that care only about the places where
    /// they get out.
    /// </summary>
    private static readonly TreeAsset Exit = TreeAsset.Read("exit", """
        { "run": { "ExtratSoldiers": { "PrefabSoldier": "Infantryman", "NumberSoldiersToSpawn": 3 } } }
        """);

    [Fact]
    public void Soldiers_get_out_beside_a_rock_behind_their_truck()
    {
        var truck = TransportTruck.Template.Place(Vector3.Zero);
        // The rock reaches from 3 to 6 metres behind the truck and is 5 metres wide, so it blocks
        // the space straight behind the truck.
        var rock = new SceneObject("rock") { Layer = GameLayers.Environment, Position = new(0, 0, -4.5f) };
        rock.Add(new BoxCollider { Size = new(5, 6, 3) });
        GameLoop.StepFor(0.1);
        var tree = truck.Require<BehaviourTree>();
        // Replaces the truck's own tree, so that it does nothing but unload.
        tree.Asset = Exit;
        tree.Start();
        var places = new List<Vector3>();
        for (var step = 0; step < 150; step++)
        {
            GameLoop.Step(0.02);
            var soldiers = Soldier.s_Soldiers.FindAll(static one => one.Object.ActiveInTree);
            // Notes where a soldier stands in the step in which he appears, before he walks away.
            // At most one place is added per step, which suits soldiers who get out one after
            // another during these 3 s.
            if (soldiers.Count > places.Count)
                places.Add(soldiers[^1].Position);
        }
        Assert.Equal(3, places.Count);
        // The probed box reaches from 0.5 to 1.5 metres above the place, so the ground under the
        // soldier does not count as an obstacle.
        Assert.All(places, static place => Assert.True(Probe.IsFree(
            place + Vector3.UnitY, new(0.5f, 1, 0.5f), Quaternion.Identity, GameLayers.Scenery), $"{place}"));
    }

    [Fact]
    public void A_damaged_lorry_has_a_pale_bar_and_that_of_an_enemy_is_red()
    {
        var truck = TransportTruck.Template.Place(Vector3.Zero);
        GameLoop.Step();
        var bar = truck.GetInTree<UIHealthBar>(includeInactive: true)!;
        truck.Require<Health>().currentHealth /= 2;
        bar.SetHealthUI();
        var pale = bar.m_FillImage.Color;
        // Pale means that all three colour parts are high; a coloured bar would have at least one
        // low part.
        Assert.All((float[])[pale.R, pale.G, pale.B], static part => Assert.InRange(part, 0.75f, 1));
        truck.Require<SideMark>().Given = Side.Enemy;
        GameLoop.Step();
        Assert.Equal(SideMark.Enemy, bar.m_FillImage.Color);
    }

    [Theory]
    [InlineData("TransportHelicopter")]
    [InlineData("TransportTruck")]
    public void A_transport_comes_from_afar_lets_its_soldiers_out_near_the_tanks_and_leaves(string name)
    {
        var tank = PlaceTank(new Vector3(30, 0, 30));
        GameManager.AddTank(tank, 1, new PlayerCard(new(""), "", Color.White), enable: true, enableControls: true, false);
        GameLoop.StepFor(0.2);
        // Counted with the tank only; at the end the transport, its soldiers and their coins must
        // all have gone again.
        var before = NetServer.Objects.Count;
        var tree = new SceneObject("director").Add(new BehaviourTree { Asset = Director });
        tree.Set("What", name == "TransportTruck" ? TransportTruck.Template : TransportHelicopter.Template);
        tree.Start();
        GameLoop.StepFor(0.1);
        // The tank is in the list too, so it is left out; exactly one other vehicle may have been
        // added.
        var transport = Assert.Single(GameManager.s_Vehicles, vehicle => vehicle != tank);
        Assert.True(Vector3.Distance(transport.Position, tank.Position) > 40);
        // Looks once a second and goes on as soon as three soldiers are out, but waits no longer
        // than 35 s.
        for (var second = 0; second < 35 && Landed().Count < 3; second++)
            GameLoop.StepFor(1);
        var soldiers = Landed();
        Assert.Equal(3, soldiers.Count);
        // Soldiers who get out in the air fall, and lie on the ground for a while.
        for (var second = 0; second < 10 && soldiers.Exists(static one => !one.m_NavMeshAgent.IsOnMesh); second++)
            GameLoop.StepFor(1);
        Assert.All(soldiers, soldier =>
        {
            Assert.Equal((SoldierType.Terrorist, true), (soldier.GetSoldierType, soldier.m_NavMeshAgent.IsOnMesh));
            Assert.True(Vector3.Distance(soldier.Position, tank.Position) < 40);
        });

        // The way back takes a while; in the end the transport must be in the pool again and not
        // just out of sight.
        GameLoop.StepFor(50);
        Assert.False(Pool.IsTaken(transport));
        // The lorry may have run over a soldier on its way back.
        foreach (var soldier in Landed())
            soldier.Object.Require<HealthCustom>().InternalSelfDestory();
        // The coins that the soldiers dropped are networked objects too, and disappear after a while.
        GameLoop.StepFor(30);
        Assert.Equal(before, NetServer.Objects.Count);
        Assert.Empty(Complaints);

        static List<Soldier> Landed() => Soldier.s_Soldiers.FindAll(static one => one.Object.ActiveInTree);
    }

    /// <summary>
    /// The first errand leaves one inactive vehicle in the list. A lorry that is then taken from
    /// the pool without an errand must be active after the second one, and must know its
    /// ExtractPoint.
    /// </summary>
    [Fact]
    public void A_lorry_that_waited_for_an_errand_stays_although_the_last_one_had_come_for_it_and_left()
    {
        GameManager.AddTank(
            PlaceTank(new Vector3(30, 0, 30)), 1, new PlayerCard(new(""), "", Color.White), enable: true, enableControls: true, false);
        GameLoop.StepFor(0.2);
        var tree = new SceneObject("director").Add(new BehaviourTree { Asset = Director });
        tree.Set("What", TransportTruck.Template);
        Send();
        Assert.Single(GameManager.s_Vehicles, static vehicle => !vehicle.ActiveInTree);
        var waiting = Pool.Take(TransportTruck.Template);
        NetServer.Spawn(waiting);
        Send();
        Assert.True(waiting.ActiveInTree);
        Assert.NotEqual(default, waiting.Require<BehaviourTree>().Get<Vector3>("ExtractPoint"));

        // The director is stopped after each errand so that the same tree can be started again for
        // the next.
        void Send()
        {
            tree.Start();
            GameLoop.StepFor(0.5);
            tree.Stop();
        }
    }

    [Theory]
    [InlineData("no way leads to the tank")]
    [InlineData("tanks see the whole map")]
    public void No_transport_comes_while(string reason)
    {
        Vector3[] places = [new(25, 0, 25)];
        // The mesh consists of two floors with a gap between x = -10 and x = 10. The tank stands
        // on the right one, and nothing links it with the left one.
        if (reason == "no way leads to the tank")
            NavigationMesh.Current = new NavigationMesh(
                [NavigationShape.Box(new(25, -1, 25), new(30, 2, 30)), NavigationShape.Box(new(-30, -1, 0), new(40, 2, 100))]);
        else
            places = [new(25, 0, 25), new(-25, 0, 25), new(25, 0, -25), new(-25, 0, -25)];
        for (var i = 0; i < places.Length; i++)
            GameManager.AddTank(
                PlaceTank(places[i]), (byte)(i + 1), new PlayerCard(new(""), "", Color.White), enable: true, enableControls: true,
                false);
        GameLoop.StepFor(0.2);
        foreach (var kind in (Template[])[TransportTruck.Template, TransportHelicopter.Template])
        {
            var tree = new SceneObject("director").Add(new BehaviourTree { Asset = Director });
            tree.Set("What", kind);
            tree.Start();
        }
        GameLoop.StepFor(0.2);
        // Only the tanks are in the list, so neither the lorry nor the helicopter was called.
        Assert.Equal(places.Length, GameManager.s_Vehicles.Count);
    }
}
