using Ironvale.Combat.Weapons;
using Ironvale.Infantry;

namespace Ironvale.Combat.Items;

/// <summary>A mounted gun that a soldier can man.</summary>
public interface IAttachedWeapon
{
    SceneObject Object { get; }

    /// <summary>The place where the soldier stands.</summary>
    SceneObject firePosition { get; }

    /// <summary>How far the gun turns to each side, in degrees.</summary>
    float MaxRotation { get; }

    /// <summary>Whether a soldier mans the gun or the gun fires by itself. False while the gun waits for a soldier.</summary>
    bool InUse { get; }

    /// <summary>The soldier that mans the gun, or null.</summary>
    Soldier? AttachedSoldier { get; }

    /// <summary>Returns the gun itself.</summary>
    Shooting? GetShooting();

    /// <summary>Attaches a soldier to <see cref="firePosition"/>, and limits how far the soldier turns.</summary>
    void AttacheSoldier(Soldier soldier);

    /// <summary>Releases the soldier, which leaves the gun.</summary>
    void DeattacheSoldier();
}
