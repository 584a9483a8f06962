/*
 * Hosts a session and supplies ground and a simple vehicle for driving tests. The constructor
 * starts the host before a derived test runs, which lets Place spawn vehicles through NetServer.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>Base of tests that drive vehicles. The test process hosts the world, so it controls the vehicles there.</summary>
public abstract class DrivingWorld : GameTest
{
    private static readonly Template Plain = new("plain vehicle", static vehicle =>
    {
        vehicle.Layer = GameLayers.Players;
        // The centre of mass lies low, 0.3 metres above the vehicle's origin, which helps it to
        // stay on its tracks.
        vehicle.Add(new Body { Mass = 1500, SpinDamping = 5, CentreOfMass = new Vector3(0, 0.3f, 0) });
        vehicle.Add<NetObject>();
        vehicle.Add(new LandVehicle { m_PrefabRender = Badger.Model, enableMoveTurrent = true });
    });

    protected DrivingWorld() => new SceneObject("session").Add(new NetSession { IsOpenToOthers = false }).StartHost();

    /// <summary>
    /// Without a height function the ground is flat at height 0. The returned field lets a test put
    /// things on the surface.
    /// </summary>
    protected static HeightField Land(Func<float, float, float>? height = null, float size = 200)
    {
        var field = new HeightField(size, size, 2, height ?? (static (_, _) => 0));
        var ground = new SceneObject("ground") { Layer = GameLayers.Ground };
        var (vertices, indices) = field.ToTriangles();
        ground.Add(new MeshCollider { Vertices = vertices, Indices = indices });
        return field;
    }

    /// <summary>
    /// The heading is in degrees. The setUp action goes in with the template's Place call, ahead of
    /// the spawn.
    /// </summary>
    protected static LandVehicle Place(Vector3 at, float heading = 0, Action<LandVehicle>? setUp = null)
    {
        var vehicle = Plain.Place(at, Rotations.FromEuler(0, heading, 0), prepare: made =>
            setUp?.Invoke(made.Require<LandVehicle>()));
        NetServer.Spawn(vehicle);
        return vehicle.Require<LandVehicle>();
    }
}
