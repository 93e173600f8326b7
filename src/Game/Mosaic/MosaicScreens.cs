namespace Varno.Game.Mosaic;

/// <summary>The floor of the Mosaic; it shows what <see cref="DeepRecordHelper"/> holds.</summary>
public interface IMosaicScreen
{
    void Setup();
    /// <summary>Brings the crew's values up to date.</summary>
    void UpdateRecordVal();
}

/// <summary>The crew that crosses the Mosaic.</summary>
public interface IMosaicTeamScreen { void Setup(); }

/// <summary>The rewards of an event, which the Mosaic has too.</summary>
public interface IMosaicRewardScreen { void DeepRecordSetup(); }
