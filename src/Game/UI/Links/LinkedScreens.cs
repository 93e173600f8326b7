namespace Varno.Game;

/// <summary>A page that finds by itself what to show.</summary>
public interface IFeatureScreen { void Setup(); }

/// <summary>The map of the story's stages.</summary>
public interface IStoryScreen
{
    int TargetArea { set; }
    int TargetDifficulty { set; }
    void Setup(bool restoreLastArea);
}

/// <summary>The stages of a festival, opened at one of them; 0 for none.</summary>
public interface IFestivalScreen { void Setup(int mainId); }

/// <summary>Rematch, the Hot Stairs and the Candle Run.</summary>
public interface IRematchScreen { int NowPage { set; } }

/// <summary>Shows a boss before the fight.</summary>
public interface IBossScreen { void Setup(string introKey); }

/// <summary>The stages that Menders share, opened at one of them.</summary>
public interface ICoopScreen : IFeatureScreen
{
    int LinkSelectStageMainId { set; }
    int LinkSelectStageSubId { set; }
}

/// <summary>The kiln openings, opened at one group of them.</summary>
public interface IKilnScreen { void SetupByGachaGroupId(int groupId); }

/// <summary>The Lab, opened at a page.</summary>
public interface ILabScreen { void Setup(int page, int parameter); }

/// <summary>The rooms for friendly fights, and what they give.</summary>
public interface ISparringScreen : IFeatureScreen { void OnCickRewardBtn(); }
