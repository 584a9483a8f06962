using Ironvale.Combat.Weapons;
using Ironvale.Infantry;

namespace Ironvale.Combat.Items;

/// <summary>A gun that a soldier can man.</summary>
public interface IAttachedWeapon
{
    SceneObject Object { get; }

    /// <summary>Where its soldier stands.</summary>
    SceneObject firePosition { get; }

    /// <summary>How many degrees it turns to either side.</summary>
    float MaxRotation { get; }

    /// <summary>Whether a soldier mans it, or it fires by itself.</summary>
    bool InUse { get; }

    /// <summary>Who mans it.</summary>
    Soldier? AttachedSoldier { get; }

    /// <summary>The gun itself.</summary>
    Shooting? GetShooting();

    /// <summary>Holds the soldier at <see cref="firePosition"/>, and limits how far he turns.</summary>
    void AttacheSoldier(Soldier soldier);

    /// <summary>Lets its soldier go, and has him drop the gun.</summary>
    void DeattacheSoldier();
}
