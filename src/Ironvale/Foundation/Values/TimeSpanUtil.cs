namespace Ironvale.Foundation;

public static class TimeSpanUtil
{
    /// <summary>Whole hours and minutes, such as "26:05".</summary>
    public static string ToString2(this TimeSpan span) => $"{Math.Floor(span.TotalHours):00}:{span.Minutes:00}";
}
