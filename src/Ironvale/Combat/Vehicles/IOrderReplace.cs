namespace Ironvale.Combat.Vehicles;

/// <summary>Something of which an owner can have only so many.</summary>
public interface IOrderReplace
{
    /// <summary>When there are too many, the one with the lowest value goes first.</summary>
    float orderRemove { get; }
}
