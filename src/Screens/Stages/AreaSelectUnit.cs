using Varno.Game.Stages;

namespace Varno.Screens.Stages;

/// <summary>One area in the list of all: chosen, open, or still behind another; with a mark when its stars have earned something.</summary>
public sealed class AreaSelectUnit : Component, ILoopCell
{
    private const MissionCondition Stars = MissionCondition.ScenarioStageStarReached;

    [Bound] private Text txtAreaName = null!, textStars = null!;
    [Bound] private SceneObject selected = null!, locked = null!, imgRewardHint = null!;

    private int _area;

    private StoryStageSelectUI Map => SceneObject.GetAbove<StoryStageSelectUI>()!;

    public void ScrollCellIndex(int p_idx)
    {
        StoryStageSelectUI map = Map;
        int difficulty = map.CurrentDifficulty;
        _area = StoryMap.Areas(difficulty)[p_idx];
        selected.IsOn = _area == map.CurrentArea;
        locked.IsOn = !StageHelper.Instance.IsUnlocked(StoryMap.Stages(_area, difficulty)[0]);
        txtAreaName.Value = $"{_area}. {StageTexts.Area(_area)}";
        textStars.Value = $"{StarRewards.Held(Stars, _area, difficulty)}/{3 * StoryMap.Stages(_area, difficulty).Count}";
        imgRewardHint.IsOn = StarRewards.HasReady(Stars, _area, difficulty);
    }

    public void OnClickUnit() => Map.OnClickAreaSelectUnit(_area);
}
