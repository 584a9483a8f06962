using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Models;

/// <summary>Aerials, the flag of the match's leader and the places for stickers.</summary>
public sealed partial class VehicleParts
{
    // All aerials share this mesh, so they are drawn together.
    private static readonly Mesh Whip = new MeshBuilder().Plain(0x2A2A2A).Cylinder(default, new(0, 1.5f, 0), 0.028f, 0.012f, 4)
        .Painted(0xFFFFFF).Facet(new(0, 1.5f, 0), new(0, 1.38f, -0.42f), new(0, 1.26f, 0))
        .Facet(new(0, 1.26f, 0), new(0, 1.38f, -0.42f), new(0, 1.5f, 0))
        .Build("aerial");

    /// <summary>Adds an aerial with a pennant to the hull.</summary>
    public VehicleParts Aerial(Vector3 at) => AddAerial(hull ?? model, at);

    /// <summary>Adds an aerial with a pennant to the turret, at a place in the turret's space.</summary>
    public VehicleParts TurretAerial(Vector3 at) => AddAerial(look.m_Turrent ?? model, at);

    /// <summary>
    /// Adds the flag that marks the vehicle of the player who leads the match's score table. The lower end of its pole is at the
    /// given place.
    /// </summary>
    public VehicleParts Flag(Vector3 at)
    {
        look.leaderFlag = Part("LeaderFlag", model, at);
        look.leaderFlag.Add(new MeshRenderer { Mesh = LeaderFlag.Mesh });
        look.leaderFlag.Active = false;
        return this;
    }

    /// <summary>Adds a place for stickers to the hull.</summary>
    /// <param name="at">A point on the armour.</param>
    /// <param name="facing">The direction away from the armour.</param>
    /// <param name="size">The width and height of the sticker, in metres.</param>
    /// <param name="kinds">The stickers that may be there.</param>
    public VehicleParts HullSticker(Vector3 at, Vector3 facing, float size, DecalType kinds) =>
        Sticker(hull ?? model, at, facing, size, kinds);

    /// <summary>Adds a place for stickers to the turret, in the turret's space.</summary>
    public VehicleParts TurretSticker(Vector3 at, Vector3 facing, float size, DecalType kinds) =>
        Sticker(look.m_Turrent ?? model, at, facing, size, kinds);

    private VehicleParts AddAerial(SceneObject parent, Vector3 at)
    {
        // An aerial at rest leans back a little.
        var socket = Part("Aerial", parent, at);
        socket.LocalRotation = Rotations.FromEuler(-8, 0, 0);
        var whip = Part("Whip", socket, default);
        whip.Add(new MeshRenderer { Mesh = Whip, IsOutlined = false });
        whip.Add(new Sway
        {
            MostDegrees = 28,
            DegreesPerAcceleration = 0.9f,
            Stiffness = 90,
            Damping = 3,
        });
        return this;
    }

    private VehicleParts Sticker(SceneObject parent, Vector3 at, Vector3 facing, float size, DecalType kinds)
    {
        var place = Part("Sticker", parent, at);
        // The upper edge of a sticker on the roof points to the back, so that the sticker is upright when seen from the front, as
        // in the garage.
        var isRoof = MathF.Abs(facing.Y) > 0.9f && MathF.Abs(facing.Z) < 0.1f;
        place.LocalRotation = Rotations.Look(-facing, isRoof ? -Vector3.UnitZ : Vector3.UnitY);
        place.LocalScale = new Vector3(size);
        surface.m_DecalPosition.Add(new DecalPosition(place, kinds));
        return this;
    }
}
