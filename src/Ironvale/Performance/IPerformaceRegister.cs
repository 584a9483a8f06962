namespace Ironvale.Performance;

/// <summary>Something with effects that slow devices do without.</summary>
public interface IPerformaceRegister
{
    /// <summary>The switches of <see cref="PerformaceManager"/> may have changed.</summary>
    void NotifyChange();
}
