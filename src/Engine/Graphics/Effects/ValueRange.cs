namespace Ironvale.Engine.Graphics;

/// <summary>Each particle gets a value between the two, evenly drawn.</summary>
public readonly record struct ValueRange(float Min, float Max)
{
    public static implicit operator ValueRange(float value) => new(value, value);

    internal float Pick(RandomSource random) => random.Between(Min, Max);
}
