namespace Ironvale.Net;

/// <summary>The way that a vehicle has come in the last second, by its owner's word.</summary>
internal sealed class Track
{
    private const double k_Kept = 1;

    private readonly (double Time, Vector3 Place)[] m_Steps = new (double, Vector3)[64];
    private int m_Count;

    public void Add(Vector3 place) => m_Steps[m_Count++ % m_Steps.Length] = (Clock.GameTime, place);

    public void Clear() => m_Count = 0;

    /// <summary>Metres driven, and how near the vehicle has come to a place.</summary>
    public (float Driven, float Nearest) Measure(Vector3 place)
    {
        var driven = 0f;
        var nearest = float.PositiveInfinity;
        for (var i = m_Count - 1; i >= Math.Max(0, m_Count - m_Steps.Length); i--)
        {
            var (time, step) = m_Steps[i % m_Steps.Length];
            nearest = MathF.Min(nearest, Vector3.Distance(step, place));
            // The one before is where it stood until then.
            if (Clock.HasPassed(time, k_Kept))
                break;
            if (i > Math.Max(0, m_Count - m_Steps.Length))
                driven += Vector3.Distance(step, m_Steps[(i - 1) % m_Steps.Length].Place);
        }
        return (driven, nearest);
    }
}
