using Ironvale.Combat.Weapons;
using Ironvale.Content.Soldiers;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// A group of soldiers for any map or level. The match's server places them at the beginning of the match, or of the stage (the
/// part of a level) to which they belong. Its soldiers alert each other.
/// </summary>
/// <param name="Kind">The kind of soldiers, which decides their side, look and behaviour.</param>
/// <param name="Count">The number of soldiers.</param>
/// <param name="At">The middle of the group, on the ground.</param>
public sealed record Squad(SoldierType Kind, int Count, Vector3 At)
{
    /// <summary>The distance between neighbouring soldiers, in metres.</summary>
    public float Spacing { get; init; } = 1.8f;

    /// <summary>The direction in which the soldiers look, in degrees clockwise from north.</summary>
    public float Heading { get; init; }

    /// <summary>
    /// The area in which the soldiers walk about while they see no enemy, seen from above. An empty one has no limit.
    /// </summary>
    public Rect Area { get; init; }

    /// <summary>Whether the soldiers stay at their places while they don't fight.</summary>
    public bool Holds { get; init; }

    /// <summary>What the soldiers do while they wait: a value of the animator's "Animation_int".</summary>
    public int Idling { get; init; }

    /// <summary>The points of the soldiers' patrol, on the ground. Without points they walk about.</summary>
    public IReadOnlyList<Vector3> Way { get; init; } = [];

    /// <summary>The weapons that the soldiers may have. By default their kind decides.</summary>
    public EnumWeaponSoldier Weapons { get; init; }

    /// <summary>Places and returns the camp, the parent of the objects that create the soldiers.</summary>
    public SceneObject Place()
    {
        var camp = new SceneObject($"{Kind} squad") { Position = At, Rotation = Rotations.FromEuler(0, Heading, 0) };
        camp.Add<CampSoldier>();
        var way = Way.Count > 0 ? new SceneObject("Way", camp) : null;
        foreach (var point in Way)
            new SceneObject("Point", way).Position = point;
        for (var i = 0; i < Count; i++)
        {
            var place = new SceneObject("Soldier", camp) { LocalPosition = PlaceOf(i) };
            place.Add(new NetworkSpawnSoldierAtPoint
            {
                m_PreFab = Infantryman.Template,
                m_SoldierType = Kind,
                m_MaskWeaponSoldier = Weapons,
                m_WeaponType = Weapon.randomForSoldier,
                m_InitialAnimation = Idling,
                m_soldierState = Holds ? Soldier.SoldierState.Hold : Soldier.SoldierState.Patrol,
                m_PatrolPoints = way,
                maxBound = Area,
            });
        }
        return camp;
    }

    /// <summary>Returns the place of a soldier in the rings around the first one.</summary>
    private Vector3 PlaceOf(int number)
    {
        if (number == 0)
            return Vector3.Zero;
        var ring = (number + 5) / 6;
        return Vector3.Transform(Vector3.UnitZ * (ring * Spacing), Rotations.FromEuler(0, number * 60 + ring * 30, 0));
    }
}
