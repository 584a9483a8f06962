using System.Text.Json;

namespace Ironvale.Online;

/// <summary>Where on earth a device is, as a service on the internet tells by its address.</summary>
public sealed class GeoData
{
    public const string SuccessResult = "success";

    public string status = "";
    public string country = "";
    public string countryCode = "";
    public string region = "";
    public string city = "";
    public float lat;
    public float lon;
    public string continent = "";

    /// <summary>Two letters.</summary>
    public string continentCode = "";

    public string regionName = "";

    /// <summary>What is missing stays empty. Throws a <see cref="JsonException"/> for a text that is no JSON object.</summary>
    public static GeoData fromJson(string text)
    {
        using var document = JsonDocument.Parse(text);
        if (document.RootElement is not { ValueKind: JsonValueKind.Object } place)
            throw new JsonException("The answer is no object.");
        return new GeoData
        {
            continent = Text("continent"),
            continentCode = Text("continentCode"),
            country = Text("country"),
            countryCode = Text("countryCode"),
            region = Text("region"),
            regionName = Text("regionName"),
            city = Text("city"),
            status = Text("status"),
            lat = Number("lat"),
            lon = Number("lon"),
        };

        string Text(string key) =>
            place.TryGetProperty(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : "";

        float Number(string key) =>
            place.TryGetProperty(key, out var value) && value.ValueKind == JsonValueKind.Number ? value.GetSingle() : 0;
    }

    public string toJson() => JsonSerializer.Serialize(new
    {
        continent,
        continentCode,
        country,
        countryCode,
        region,
        regionName,
        city,
        status,
        lat,
        lon,
    });
}
