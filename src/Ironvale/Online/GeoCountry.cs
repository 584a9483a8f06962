using System.Text.Json;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Online;

/// <summary>
/// Finds the continent on which the device is, so that matches start near it, and knows the continents of the regions in which
/// game servers run.
/// </summary>
public static class GeoCountry
{
    private const double k_waitTime = 7;
    private const string k_Question =
        "/json?fields=status,message,continent,continentCode,country,countryCode,region,regionName,city,lat,lon";

    private static readonly Dictionary<string, string> s_avaliableRegions = new()
    {
        ["asia-east1-a"] = "AS",
        ["southamerica-east1-a"] = "SA",
        ["europe-west2-a"] = "EU",
        ["us-central1-a"] = "NA",
        ["Africa"] = "AF",
        ["Antarctica"] = "AN",
        ["Oceania"] = "OC",
        ["International"] = "",
    };

    private static bool s_callInit;

    static GeoCountry() => GameLoop.Resetting += static () =>
    {
        s_callInit = false;
        geoData = null;
    };

    /// <summary>The device's location; null until the service has answered.</summary>
    public static GeoData? geoData { get; private set; }

    /// <summary>
    /// Asks the web service that locates the device until it answers. Only the first call has an effect. Without an address for
    /// the service, nothing is sent.
    /// </summary>
    public static void Init()
    {
        if (s_callInit)
            return;
        s_callInit = true;
        KvQueueRunner.RunCoroutine(TryGetGeoData());
    }

    /// <summary>The continent code of a region, two letters; empty if the region is unknown or has no continent.</summary>
    public static string getContinentCode(string region) => s_avaliableRegions.GetValueOrDefault(region, "");

    private static IEnumerator<Wait?> TryGetGeoData()
    {
        while (!KvRemoteSettings.remoteInit)
            yield return null;
        while (geoData is null && KvRemoteSettings.GeoService is { Length: > 0 } service)
        {
            if (NetworkUtil.hasConnection())
            {
                var answer = Download.Start(service.TrimEnd('/') + k_Question);
                yield return answer;
                geoData = Read(answer);
            }
            if (geoData is null)
                yield return Wait.Seconds(k_waitTime);
        }
    }

    private static GeoData? Read(Download answer)
    {
        if (!answer.Succeeded)
        {
            Log.Warning($"GetGeoData: {answer.Error}");
            return null;
        }
        try
        {
            return GeoData.fromJson(answer.Text) is { status: GeoData.SuccessResult } place ? place : null;
        }
        catch (JsonException e)
        {
            Log.Warning($"GetGeoData: {e.Message}");
            return null;
        }
    }
}
