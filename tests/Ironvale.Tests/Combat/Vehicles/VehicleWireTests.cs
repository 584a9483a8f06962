using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Net;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>
/// What a vehicle tells of itself, byte for byte. Each of its three classes begins an update with the whole mask.
/// </summary>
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
            Skirmish.Serve();
            RegisterPoolNetwork.RegisterPrefab(Car.Template);
        });
        alice.Do(static () =>
        {
            Wiretap.Install();
            Skirmish.Join();
            RegisterPoolNetwork.RegisterPrefab(Car.Template);
        });
        StepFor(0.2);
    }

    [Fact]
    public void A_vehicle_tells_its_model_its_owner_its_kind_and_whether_it_takes_part()
    {
        server.Do(static () => Skirmish.Spawn(Car.Template, prepare: static car => car.Require<LandVehicle>().vehicleID = "car"));
        StepFor(0.2);
        Assert.EndsWith("0000" + "00" + "0300636172" + "01", Sent(3));

        // The owner and the kind share a bit: both travel when either changes.
        server.Do(static () => Skirmish.Get<LandVehicle>(1).vehicleID = "van");
        StepFor(0.2);
        Assert.Equal("0100" + "02" + "0200" + "02" + "030076616E", Sent(6));
        Assert.Equal("van", alice.Get(static () => Skirmish.Get<LandVehicle>(1).vehicleID));

        server.Do(static () => Skirmish.Get<LandVehicle>(1).Disable());
        StepFor(0.2);
        Assert.Equal("0100" + "04" + "04" + "04" + "00", Sent(6));
        Assert.False(alice.Get(static () => Skirmish.Get<LandVehicle>(1).active));
    }

    private string Sent(int id) => alice.Get(() => Wiretap.Bodies(channel: 0, id).Last());

    private static class Car
    {
        public static readonly Template Template = new("test car", static car =>
        {
            car.Add(new Body { UsesGravity = false });
            car.Add<NetObject>();
            car.Add<LandVehicle>();
        });
    }
}
