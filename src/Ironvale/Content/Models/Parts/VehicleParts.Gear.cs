using Ironvale.Engine.Graphics;
using static Ironvale.Engine.Objects.Template;

namespace Ironvale.Content.Models;

/// <summary>Tracks and wheels.</summary>
public sealed partial class VehicleParts
{
    /// <summary>Adds a track on each side.</summary>
    /// <param name="x">The distance from the vehicle's middle to the middle of each track, in metres.</param>
    /// <param name="track">The shape of the tracks.</param>
    /// <param name="z">The distance of the tracks' middle ahead of the vehicle's middle, in metres.</param>
    public VehicleParts Tracks(float x, Track track, float z = 0)
    {
        var mesh = Share(() => track.ToMesh($"{name} track {z}"));
        Rolling("RightTrack", new(x, 0, z), mesh, track.Width, isTrack: true);
        Rolling("LeftTrack", new(-x, 0, z), mesh, track.Width, isTrack: true);
        return Dust(new(x, 0.05f, z - track.Length * 0.4f));
    }

    /// <summary>Adds wheels that don't steer, on each side.</summary>
    /// <param name="x">The distance from the vehicle's middle to the middle of the wheels on each side, in metres.</param>
    /// <param name="tyres">The size and the places of the wheels.</param>
    public VehicleParts Wheels(float x, Tyres tyres)
    {
        var mesh = Share(() => tyres.ToMesh($"{name} wheels"));
        Rolling("RightWheels", new(x, 0, 0), mesh, tyres.Width);
        Rolling("LeftWheels", new(-x, 0, 0), mesh, tyres.Width);
        return Dust(new(x, 0.05f, tyres.At.Min() - tyres.Radius * 0.5f));
    }

    /// <summary>
    /// Adds the two front wheels, which steer. They are x metres to the sides and z metres ahead of the vehicle's middle.
    /// </summary>
    public VehicleParts FrontWheels(float x, float z, float radius, float width)
    {
        var mesh = Share(() => new Tyres(radius, width, 0).ToMesh($"{name} front wheel"));
        look.frontRightTire = Rolling("FrontRightWheel", new(x, 0, z), mesh, width);
        look.frontLeftTire = Rolling("FrontLeftWheel", new(-x, 0, z), mesh, width);
        return this;
    }

    private SceneObject Rolling(string part, Vector3 at, RollingMesh mesh, float width, bool isTrack = false)
    {
        var made = Part(part, model, at);
        var isLeft = at.X < 0;
        made.Add(new MeshRenderer { Mesh = mesh.At(0, isLeft) });
        made.Add(new RunningGear
        {
            Look = mesh,
            IsLeft = isLeft,
            Width = width,
            IsTrack = isTrack,
        });
        return made;
    }

    /// <summary>Adds the places from which dust rises: the one behind the right track or wheels, and its mirror image.</summary>
    private VehicleParts Dust(Vector3 at)
    {
        look.rightDustTrail = Part("RightDust", model, at);
        look.leftDustTrail = Part("LeftDust", model, at with { X = -at.X });
        // Dust flies up and backwards.
        look.rightDustTrail.LocalRotation = look.leftDustTrail.LocalRotation = Rotations.FromEuler(-30, 180, 0);
        return this;
    }
}
