namespace Ironvale.Performance;

/// <summary>An object with effects that are switched off on slow devices.</summary>
public interface IPerformaceRegister
{
    /// <summary>Called when the switches of <see cref="PerformaceManager"/> may have changed.</summary>
    void NotifyChange();
}
