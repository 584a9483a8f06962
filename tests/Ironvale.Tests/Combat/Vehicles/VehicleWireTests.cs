/*
 * A server and one client, alice, run side by side, and the tests compare what the server does to
 * a vehicle with the bytes and the state that reach alice. Code passed to Do or Get runs as that
 * peer, so the same lookup finds each peer's own copy of the vehicle. Both peers register the same
 * templates before anything is spawned. A change arrives only after StepFor, so each test changes,
 * steps and then looks.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Net;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Vehicles;

public class VehicleWireTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public VehicleWireTests()
    {
        server = Add("server");
        alice = Add("alice");
        server.Do(static () =>
        {
            Skirmish.Match.Serve();
            RegisterPoolNetwork.RegisterPrefab(Car.Template);
            RegisterPoolNetwork.RegisterPrefab(Car.Turning);
        });
        alice.Do(static () =>
        {
            // The wiretap is in place before alice joins, so it also records the first messages
            // she gets.
            Wiretap.Install();
            Skirmish.Match.Join();
            RegisterPoolNetwork.RegisterPrefab(Car.Template);
            RegisterPoolNetwork.RegisterPrefab(Car.Turning);
        });
        StepFor(0.2);
    }

    [Fact]
    public void A_vehicle_sends_its_model_its_owner_its_kind_and_whether_it_takes_part()
    {
        server.Do(static () =>
            SmallMatch.Spawn(Car.Template, prepare: static car => car.Require<LandVehicle>().vehicleID = "car"));
        StepFor(0.2);
        // The message ends with the vehicle's four fields in the order of the test's name. The
        // last byte, 01 here, becomes 00 below when the vehicle is disabled.
        Assert.EndsWith("0000" + "00" + "0300636172" + "01", Sent(3));

        // An update has the numbers of the object and its component, and then three parts. Each part begins with the same mask of
        // changed fields. The owner and the kind share a bit of it: both are sent when either changes.
        server.Do(static () => Skirmish.Get<LandVehicle>(1).vehicleID = "van");
        StepFor(0.2);
        // The first 02 stands alone because the model hasn't changed. The second is followed by
        // the owner, and the third by the new kind.
        Assert.Equal("0100" + "02" + "0200" + "02" + "030076616E", Sent(6));
        Assert.Equal("van", alice.Get(static () => Skirmish.Get<LandVehicle>(1).vehicleID));

        server.Do(static () => Skirmish.Get<LandVehicle>(1).Disable());
        StepFor(0.2);
        // The mask is now 04 in all three parts, but only the last part has a value to send.
        Assert.Equal("0100" + "04" + "04" + "04" + "00", Sent(6));
        Assert.False(alice.Get(static () => Skirmish.Get<LandVehicle>(1).active));
    }

    /// <summary>
    /// The ground's top is at 0.5, and the car has no gravity, so it ends at that height only if it
    /// is lifted there. The second round shows that lifting still works after the server has given
    /// the vehicle away and taken it back once before.
    /// </summary>
    [Fact]
    public void The_peer_that_drives_a_vehicle_lifts_it_out_of_the_ground_however_often_the_driver_changes()
    {
        server.Do(static () =>
        {
            new SceneObject("ground") { Layer = GameLayers.Ground }.Add(new BoxCollider { Size = new Vector3(90, 1, 90) });
            SmallMatch.Spawn(Car.Template);
        });
        for (var time = 0; time < 2; time++)
        {
            StepFor(0.2);
            server.Do(static () => NetServer.SetOwner(Skirmish.Get<LandVehicle>(1).Object, NetServer.Connections[0]));
            StepFor(0.2);
            server.Do(static () =>
            {
                NetServer.SetOwner(Skirmish.Get<LandVehicle>(1).Object, null);
                // The server has just become the driver again, so lifting the vehicle from here is
                // its task.
                Skirmish.Get<LandVehicle>(1).Position = new Vector3(0, -9, 0);
            });
            StepFor(2.5);
            Assert.Equal(0.5f, server.Get(static () => Skirmish.Get<LandVehicle>(1).Position.Y), 1);
        }
    }

    [Fact]
    public void Other_peers_see_the_current_turret_whatever_vehicle_the_object_was_before()
    {
        server.Do(static () => SmallMatch.Spawn(Car.Turning));
        // The list passes through a model without a turret and returns to the first one, so a link
        // to an earlier turret would show up as a wrong place or angle.
        foreach (var model in (string[])["Badger", "Mammoth", "Boar", "Badger"])
        {
            server.Do(() => Skirmish.Get<LandVehicle>(1).prefabRenderResources = model);
            StepFor(0.5);
            // The Boar has no turret.
            if (model == "Boar")
                continue;
            // Ending at 0 tests the turn back as well, and the next model starts from the front.
            foreach (var angle in (float[])[0, 90, 0])
            {
                server.Do(() => Turret.LocalRotation = Rotations.FromEuler(0, angle, 0));
                StepFor(0.5);
                Assert.Equal((server.Get(Place), angle), (alice.Get(Place), MathF.Round(alice.Get(Angle))));
            }
        }
    }

    /// <summary>
    /// This finds the vehicle of the peer that is running, so use it only inside Do or Get.
    /// </summary>
    private static SceneObject Turret => Skirmish.Get<LandVehicle>(1).render!.m_Turrent!;

    /// <summary>Returns the turret's place in centimetres.</summary>
    private static Vector3 Place() => Vector3.Round(Turret.LocalPosition * 100);

    private static float Angle() => Rotations.ToEuler(Turret.LocalRotation).Y;

    /// <summary>
    /// Last throws if no such message has arrived, so step after a change before calling this.
    /// </summary>
    private string Sent(int id) => alice.Get(() => Wiretap.Bodies(channel: 0, id).Last());

    /// <summary>
    /// Both templates are without gravity, as most tests have no ground to hold a vehicle. The
    /// first has no transform components, while the second adds those that send the movement of the
    /// vehicle and its turret.
    /// </summary>
    private static class Car
    {
        public static readonly Template Template = new("test car", static car =>
        {
            car.Add(new Body { UsesGravity = false });
            car.Add<NetObject>();
            car.Add<LandVehicle>();
        });

        public static readonly Template Turning = new("test tank", static car =>
        {
            car.Add(new Body { UsesGravity = false });
            car.Add<NetObject>();
            car.Add<KvoNetworkTransform>();
            car.Add(new KvoNetworkTransformChild { movementThreshold = 0.3f });
            car.Add<LandVehicle>();
        });
    }
}
