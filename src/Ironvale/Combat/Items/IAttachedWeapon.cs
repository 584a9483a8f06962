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
}
