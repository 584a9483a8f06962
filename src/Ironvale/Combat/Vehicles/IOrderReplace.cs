namespace Ironvale.Combat.Vehicles;

/// <summary>An object of which an owner can only have a limited number.</summary>
public interface IOrderReplace
{
    /// <summary>When there are too many, the object with the lowest value is removed first.</summary>
    float orderRemove { get; }
}
