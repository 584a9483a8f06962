namespace Ironvale.Engine.Graphics;

/// <summary>What the last frame cost: calls to the graphics card for scenes, and our own time to gather what they draw.</summary>
public readonly record struct DrawingCost(int DrawCalls, TimeSpan Gathering);
