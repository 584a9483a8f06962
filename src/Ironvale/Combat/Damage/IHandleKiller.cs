namespace Ironvale.Combat.Damage;

/// <summary>A unit that reacts when it has destroyed a tank.</summary>
public interface IHandleKiller
{
    /// <summary>Called on every peer.</summary>
    void HandleKiller();
}
