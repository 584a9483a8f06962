namespace Ironvale.Infantry;

/// <summary>Whose side a soldier is on, and so how he looks. The numbers travel.</summary>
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
