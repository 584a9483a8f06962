namespace Ironvale.Bench.Online;

/// <summary>
/// Whole matches on a server that is 80 ms away in each direction, with 20 ms of jitter and 2 % of the packets lost, in simulated
/// time, with all maps, vehicles and equipment in turn. "-matches" sets how many are played, and "-first" with which one to
/// begin, counted from 0.
/// </summary>
public sealed class FairMatches : Measurement
{
    public override string Question => "Does a match server believe honest players on a bad line?";

    public override void Run()
    {
        var first = Option("-first", 0);
        var all = new FairMatchResult();
        for (var i = first; i < first + Option("-matches", 20); i++)
        {
            using var match = new FairMatch(i);
            var result = match.Play();
            all.Add(result);
            Console.WriteLine($"  match {i,2}, {match.Map,-12} {result}");
            foreach (var complaint in result.Complaints.Distinct().Take(20))
                Console.WriteLine($"    the server logged: {complaint}");
        }
        Console.WriteLine($"  in all                 {all}");
    }
}
