namespace Ironvale.Infantry;

/// <summary>The kind of a soldier, which decides its side and its models.</summary>
public enum SoldierType
{
    Military,
    Terrorist,
    Random,
    MilitaryGree,
    MilitaryGree2,
    CityPolice,
    Pilot,
    Zumbi,
    Celebration,
    DayOfTheDead,
    RiotCop,
    AirportTerrorist,
    AirportCops,
    SingleCity,
    SingleAirport,
}
