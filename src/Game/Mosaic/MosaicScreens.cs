namespace Varno.Game.Mosaic;

public static class MosaicScreens
{
    public static readonly ScreenId<IMosaicScreen> Floor = new("UI_DeepRecordMain");
    /// <summary>The crew that crosses the Mosaic.</summary>
    public static readonly ScreenId Crew = new("UI_DeepRecordTeamSet");
}

/// <summary>The floor of the Mosaic; it shows what <see cref="DeepRecordHelper"/> holds.</summary>
public interface IMosaicScreen
{
    void Setup();
    /// <summary>Brings the crew's values up to date.</summary>
    void UpdateRecordVal();
    void OnClickCloseBtn();
}
