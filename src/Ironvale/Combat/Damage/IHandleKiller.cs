namespace Ironvale.Combat.Damage;

/// <summary>Something that is glad when it has destroyed a tank.</summary>
public interface IHandleKiller
{
    /// <summary>On every peer.</summary>
    void HandleKiller();
}
