namespace Ironvale.Bench.Equipment;

/// <summary>Tries equipment at many random places of every map. "-seed" chooses other places.</summary>
public abstract class MapSweep : FaultSearch
{
    protected sealed override void Search(string map)
    {
        Battle.StartServer();
        Sweep(new TestGround(map, Option("-seed", 5)));
    }

    internal abstract void Sweep(TestGround ground);
}
