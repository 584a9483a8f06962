/*
 * Turns each call into a short word in the order of arrival, so that a test can compare a whole
 * course of events with one string: "+x" and "-x" for touches, "hit:x" and "left:x" for
 * collisions.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

/// <summary>Records the touches and collisions that it is told of, by the names of the touched objects.</summary>
public sealed class Witness
    : Component, ITouchBegan, ITouchGoesOn, ITouchEnded, ICollisionBegan, ICollisionGoesOn, ICollisionEnded
{
    private readonly List<string> told = [];

    public string Told => string.Join(' ', told);

    public List<Collision> Collisions { get; } = [];

    /// <summary>
    /// Touches and collisions that go on share this count, so a thing with both at once counts
    /// twice in a step.
    /// </summary>
    public int Steps { get; private set; }

    public void OnTouchBegan(Touch touch) => told.Add($"+{touch.Other.Name}");

    public void OnTouchGoesOn(Touch touch) => Steps++;

    public void OnTouchEnded(Touch touch) => told.Add($"-{touch.Other.Name}");

    public void OnCollisionBegan(in Collision collision)
    {
        told.Add($"hit:{collision.Other.Name}");
        Collisions.Add(collision);
    }

    public void OnCollisionGoesOn(in Collision collision) => Steps++;

    public void OnCollisionEnded(in Collision collision) => told.Add($"left:{collision.Other.Name}");
}
