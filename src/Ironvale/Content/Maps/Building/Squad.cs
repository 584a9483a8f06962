using Ironvale.Combat.Weapons;
using Ironvale.Content.Soldiers;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Soldiers that belong together, for any map or level: the match's server places them when it begins. If one is attacked, all
/// know.
/// </summary>
/// <param name="Kind">Whose they are, and how they look and think.</param>
/// <param name="Count">How many.</param>
/// <param name="At">Their middle, on the ground.</param>
public sealed record Squad(SoldierType Kind, int Count, Vector3 At)
{
    /// <summary>Metres between two of them.</summary>
    public float Spacing { get; init; } = 1.8f;

    /// <summary>Degrees from north in which they look.</summary>
    public float Heading { get; init; }

    /// <summary>Where they may go, seen from above; empty for anywhere.</summary>
    public Rect Area { get; init; }

    /// <summary>They stay where they are until somebody comes near.</summary>
    public bool Holds { get; init; }

    /// <summary>What they do meanwhile: the animator's "Animation_int".</summary>
    public int Idling { get; init; }

    /// <summary>The points of their patrol, on the ground; none to stroll about.</summary>
    public IReadOnlyList<Vector3> Way { get; init; } = [];

    /// <summary>What they carry; what their kind carries by default.</summary>
    public EnumWeaponSoldier Weapons { get; init; }

    /// <summary>Returns the camp, below which lies a spawner for each soldier.</summary>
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

    /// <summary>In rings around the first one.</summary>
    private Vector3 PlaceOf(int number)
    {
        if (number == 0)
            return Vector3.Zero;
        var ring = (number + 5) / 6;
        return Vector3.Transform(Vector3.UnitZ * (ring * Spacing), Rotations.FromEuler(0, number * 60 + ring * 30, 0));
    }
}
