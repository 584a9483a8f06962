using System.Text.Json;

namespace Ironvale.Online;

/// <summary>A device's location, as an internet service derives it from the device's address.</summary>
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

    /// <summary>The code of the continent, two letters.</summary>
    public string continentCode = "";

    public string regionName = "";

    /// <summary>
    /// Reads the service's answer. Missing values stay empty. Throws a <see cref="JsonException"/> if the text is not a JSON
    /// object.
    /// </summary>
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
