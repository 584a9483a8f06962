namespace Ironvale.Engine.Graphics;

/// <summary>
/// What drawing the last frame's scenes cost: the number of draw calls, and the processor time for collecting what is
/// drawn.
/// </summary>
public readonly record struct DrawingCost(int DrawCalls, TimeSpan Gathering);
