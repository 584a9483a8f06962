using Ironvale.Combat.Vehicles;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>A host's world, in which vehicles have authority and so can be driven.</summary>
public abstract class DrivingWorld : GameTest
{
    private static readonly Template Plain = new("plain vehicle", static vehicle =>
    {
        vehicle.Layer = GameLayers.Players;
        vehicle.Add<Body>(body =>
        {
            body.Mass = 1500;
            body.SpinDamping = 5;
            body.CentreOfMass = new Vector3(0, 0.3f, 0);
        });
        vehicle.Add<NetObject>();
        vehicle.Add<LandVehicle>(made =>
        {
            made.m_PrefabRender = Badger.Model;
            made.enableMoveTurrent = true;
        });
    });

    protected DrivingWorld() => new SceneObject("session").Add<NetSession>(session => session.IsOpenToOthers = false).StartHost();

    protected static HeightField Land(Func<float, float, float>? height = null, float size = 200)
    {
        var field = new HeightField(size, size, 2, height ?? (static (_, _) => 0));
        var ground = new SceneObject("ground") { Layer = GameLayers.Ground };
        ground.Add<MeshCollider>(mesh => (mesh.Vertices, mesh.Indices) = field.ToTriangles());
        return field;
    }

    protected static LandVehicle Place(Vector3 at, float heading = 0, Action<LandVehicle>? setUp = null)
    {
        var vehicle = Plain.Place(at, Rotations.FromEuler(0, heading, 0), prepare: made => setUp?.Invoke(made.Require<LandVehicle>()));
        NetServer.Spawn(vehicle);
        return vehicle.Require<LandVehicle>();
    }
}
