namespace Ironvale.Tutorial;

/// <summary>The side of a target on which something is placed, such as an arrow.</summary>
public enum AlingEnhum { top, left, bottom, rigth }
