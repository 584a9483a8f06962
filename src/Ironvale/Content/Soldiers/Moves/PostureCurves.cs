using System.Runtime.InteropServices;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>The smooth movement through some postures, with one curve for each number in a posture.</summary>
internal sealed class PostureCurves
{
    private readonly Curve[] curves;

    public PostureCurves(IReadOnlyList<(float Time, Posture Posture)> keys, float length, bool loops)
    {
        var all = keys.ToList();
        if (loops)
        {
            // Repeats the postures before and after the clip, so that the movement is smooth where the clip starts again.
            all.AddRange(keys.Select(key => (key.Time - length, key.Posture)));
            all.AddRange(keys.Select(key => (key.Time + length, key.Posture)));
        }
        curves = new Curve[Numbers(new Posture()).Length];
        for (var i = 0; i < curves.Length; i++)
            curves[i] = new Curve([.. all.Select(key => new CurveKey(key.Time, Numbers(key.Posture)[i]))]);
    }

    public Posture At(float time)
    {
        var posture = new Posture();
        var numbers = MemoryMarshal.Cast<Posture, float>(new Span<Posture>(ref posture));
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = curves[i].At(time);
        return posture;
    }

    private static float[] Numbers(Posture posture) =>
        MemoryMarshal.Cast<Posture, float>(new Span<Posture>(ref posture)).ToArray();
}
