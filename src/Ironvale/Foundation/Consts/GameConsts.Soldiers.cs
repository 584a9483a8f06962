namespace Ironvale.Foundation;

public static partial class GameConsts
{
    // The models that each kind of soldier can have, by their indices in the list of all soldiers' models.
    // The first list is for soldiers of a random kind.
    public static readonly byte[] c_ModelsImplementeds = [.. Enumerable.Range(0, 28).Select(static model => (byte)model)];
    public static readonly byte[] c_ModelsMilitary = [4, 5, 6, 7, 26];
    public static readonly byte[] c_ModelsTerrorist = [0, 1, 2, 3];
    public static readonly byte[] c_ModelsMilitaryGree = [10, 11];
    public static readonly byte[] c_ModelsMilitaryGree2 = [8, 9, 12, 13];
    public static readonly byte[] c_ModelsCityPolice = [23, 24, 25];
    public static readonly byte[] c_ModelsPilot = [27];
    public static readonly byte[] c_ModelsZumbi = [14, 15, 16, 17];
    public static readonly byte[] c_ModelsCelebration = [18, 19, 20, 21, 22];
    public static readonly byte[] c_ModelsDayOfTheDead = [19];
    public static readonly byte[] c_ModelsRiotCop = [24];
    public static readonly byte[] c_ModelsAirportTerrorist = [0, 19];
    public static readonly byte[] c_ModelsAirportCops = [24, 27, 23];
    public static readonly byte[] c_ModelsCitySingle = [0, 1, 2, 19];
    public static readonly byte[] c_ModelsCityAirport = [0, 5, 26, 27];
}
