namespace Ironvale.Foundation;

public static class TimeSpanUtil
{
    /// <summary>Hours and minutes, such as "26:05". Days count as hours.</summary>
    public static string ToString2(this TimeSpan span) => $"{Math.Floor(span.TotalHours):00}:{span.Minutes:00}";
}
