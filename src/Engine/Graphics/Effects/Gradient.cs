namespace Ironvale.Engine.Graphics;

/// <summary>Colours at times from 0 to 1, in rising order, with smooth transitions between them.</summary>
public sealed class Gradient(params (float Time, Color Colour)[] keys)
{
    public Color At(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (next == 0)
            return keys[0].Colour;
        if (next == keys.Length)
            return keys[^1].Colour;
        var from = keys[next - 1];
        var to = keys[next];
        return Color.Lerp(from.Colour, to.Colour, (time - from.Time) / (to.Time - from.Time));
    }
}
