namespace Ironvale.Tutorial;

/// <summary>The side of its target on which an arrow sits.</summary>
public enum AlingEnhum { top, left, bottom, rigth }
