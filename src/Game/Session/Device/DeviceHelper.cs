namespace Varno.Game;

/// <summary>Knows which screens are faster than usual: those of a few devices by name, others by what they say.</summary>
public static class DeviceHelper
{
    private const int Usual = 60;
    private static readonly (int Rate, string[] Models)[] Fast =
    [
        (120, ["ASUS_Z01QD"]),
        (120, ["ASUS_I001D", "ZS660KL"]),
        (144, ["ASUS_I003D", "ZS661KS"]),
        (144, ["Lenovo Lenovo L79031", "Lenovo Lenovo L70081"]),
    ];

    /// <summary>Whether this is one of them, and its frames a second.</summary>
    public static bool IsROGPhone(out int frameRate)
    {
        if (!IsROGPhone(Device.Data.Model, out frameRate)) frameRate = Math.Max(Usual, FramePace.RefreshRate);
        return frameRate > Usual;
    }

    public static bool IsROGPhone(string model, out int frameRate)
    {
        frameRate = Array.Find(Fast, f => Array.Exists(f.Models, m => model.Contains(m, StringComparison.Ordinal))).Rate;
        if (frameRate > 0) return true;
        frameRate = Usual;
        return false;
    }
}
