using System.Globalization;
using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.Online;

/// <summary>Converts the member to a table of texts for the lobby and game servers, and back.</summary>
public partial class LobbyUserEntry
{
    // Only the devices of the lobby's members use this key; servers don't read it.
    private const string k_Whereabouts = "whereabouts";

    public Dictionary<string, string> getProperts() =>
        new PlayerCard(m_VehicleData, m_playerName, m_playerColor, m_patent, m_UserID, m_PlayerControllerId).ToTable();

    /// <summary>Takes over all properties together, so that the vehicle changes only once.</summary>
    public void SetPropertys(Dictionary<string, string> properties)
    {
        var vehicle = m_VehicleData with { isLock = false };
        foreach (var (key, value) in properties)
        {
            if (!TakeOver(key, value))
                vehicle = Apply(vehicle, key, value);
        }
        OnVehicle(vehicle);
    }

    public void SetProperty(string key, string value)
    {
        if (!TakeOver(key, value))
            OnVehicle(Apply(m_VehicleData with { isLock = false }, key, value));
    }

    /// <summary>
    /// Tells the other members where this device's player is, such as in the garage; an empty text means in the lobby.
    /// </summary>
    protected void TellWhereabouts(string place)
    {
        if (place == Whereabouts)
            return;
        OnWhereabouts(place);
        LobbyManager.Instance?.SetMyProperties(new Dictionary<string, string> { [k_Whereabouts] = place });
    }

    /// <summary>Takes over a fact about the member. Returns false for one about the member's vehicle, which stays unchanged.</summary>
    private bool TakeOver(string key, string value)
    {
        switch (key)
        {
            case GameConsts.k_playerColor:
                if (Color.TryParse(value, out var color))
                    OnMyColor(color);
                break;
            // Other players can send any text as their name.
            case GameConsts.k_playerName:
                OnMyName(isLocalPlayer ? value : PlayerCard.CleanName(value));
                break;
            case GameConsts.k_patent:
                if (byte.TryParse(value, CultureInfo.InvariantCulture, out var rank))
                    OnPatent(rank);
                break;
            case k_Whereabouts:
                OnWhereabouts(value);
                break;
            default:
                return false;
        }
        return true;
    }

    private static VehicleData Apply(VehicleData vehicle, string key, string value) => key switch
    {
        GameConsts.k_VehicleData_vehicleID => vehicle with { vehicleID = value },
        GameConsts.k_VehicleData_decal => vehicle with { decal = value },
        GameConsts.k_VehicleData_skin => vehicle with { skin = value },
        GameConsts.k_VehicleData_durability when float.TryParse(value, CultureInfo.InvariantCulture, out var durability)
            && float.IsFinite(durability) =>
            vehicle with { durability = durability },
        _ => vehicle,
    };
}
