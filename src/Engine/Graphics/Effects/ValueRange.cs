namespace Ironvale.Engine.Graphics;

/// <summary>A range from which each particle gets a random value.</summary>
public readonly record struct ValueRange(float Min, float Max)
{
    public static implicit operator ValueRange(float value) => new(value, value);

    internal float Pick(RandomSource random) => random.Between(Min, Max);
}
