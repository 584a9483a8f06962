namespace Ironvale.Combat.Damage;

/// <summary>A unit that reacts when it has destroyed a tank.</summary>
public interface IHandleKiller
{
    /// <summary>Called on the server and on each client.</summary>
    void HandleKiller();
}
