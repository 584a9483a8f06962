namespace Ironvale.Combat.Mines;

/// <summary>Lets a mine notice also what stood in its range before it was armed.</summary>
public sealed partial class ContinuousDetector : Component;
