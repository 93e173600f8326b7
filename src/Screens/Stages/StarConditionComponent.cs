namespace Varno.Screens.Stages;

/// <summary>How many stars an area has given, and the presents along the way. One that is reached is claimed here; the others tell what is in them.</summary>
public sealed class StarConditionComponent : Component
{
    private const float RewardDelay = 0.3f;
    /// <summary>As many presents as stand beside each other where there are dozens. The next ones come when these are claimed.</summary>
    private const int Together = 3;

    [Bound] private Text conditionTitle = null!, conditionValueNow = null!;
    [Bound] private Gauge imgProgress = null!;
    [Bound] private Image imgMainStyle = null!;
    [Bound] private RectTransform unitParent = null!;
    [Bound] private StarConditionComponentUnit unit = null!;

    private readonly List<StarConditionComponentUnit> listUnits = [];
    private List<MISSION_TABLE> listMissionTable = [];
    private (MissionCondition Condition, int Filter, int Difficulty, Callback? Claimed) _shown;

    /// <summary>Shows the presents of an area, or those of a day's points; difficulty 0 counts them all.</summary>
    public void Setup(MissionCondition condition, int filter, int difficulty, Callback? retrieved = null)
    {
        _shown = (condition, filter, difficulty, retrieved);
        foreach (StarConditionComponentUnit old in listUnits) Remove(old.SceneObject);
        listUnits.Clear();
        listMissionTable = StarRewards.Of(condition, filter, difficulty);
        SceneObject.IsOn = listMissionTable.Count > 0;
        if (listMissionTable.Count == 0) return;
        bool isOfDay = condition == MissionCondition.ActivityReached;
        int held = StarRewards.Held(condition, filter, difficulty), begin = 0;
        if (!isOfDay && listMissionTable.Count > Together)
        {
            int waiting = listMissionTable.FindIndex(present => StarRewards.StateOf(present, held) != StarConditionComponentUnit.RewardState.RECEIVED);
            int first = (waiting < 0 ? listMissionTable.Count - 1 : waiting) / Together * Together;
            if (first > 0) begin = listMissionTable[first - 1].n_CONDITION_Y;
            listMissionTable = [.. listMissionTable.Skip(first).Take(Together)];
        }
        int most = listMissionTable[^1].n_CONDITION_Y;
        conditionTitle.Key = isOfDay ? "MISSION_ACTIVITY_NAME" : "STAGE_STARS";
        if (isOfDay && Tables.GetItem(VarnoConst.ITEMID_DAILY_ACTIVE, out ITEM_TABLE? points))
            imgMainStyle.Load(AssetBundleScriptableObject.Instance.GetIconItem(points.s_ICON), points.s_ICON, Color.White);
        conditionValueNow.Value = $"{Math.Min(held, most)}/{most}";
        imgProgress.Amount = (float)(held - begin) / (most - begin);
        for (int i = 0; i < listMissionTable.Count; i++)
        {
            StarConditionComponentUnit present = unit.SceneObject.Copy(unitParent).Get<StarConditionComponentUnit>()!;
            present.SceneObject.IsOn = true;
            // Each stands where its number of stars is reached.
            float part = (float)(listMissionTable[i].n_CONDITION_Y - begin) / (most - begin);
            (present.SceneObject.Rect!.AnchorMin, present.SceneObject.Rect.AnchorMax) = (new(part, 0.5f), new(part, 0.5f));
            present.Setup(i, listMissionTable[i].n_CONDITION_Y, part, StarRewards.StateOf(listMissionTable[i], held), OnClickReward);
            listUnits.Add(present);
        }
    }

    private void OnClickReward(int index)
    {
        MISSION_TABLE mission = listMissionTable[index];
        StarConditionComponentUnit.RewardState state = StarRewards.StateOf(mission, StarRewards.Held(_shown.Condition, _shown.Filter, _shown.Difficulty));
        if (state != StarConditionComponentUnit.RewardState.REACH)
        {
            UI.Open(StarConditionPopupUI.Id, popup => popup.Setup(mission, state == StarConditionComponentUnit.RewardState.RECEIVED));
            return;
        }
        VarnoUIBase.PlayUISE(SystemSE.AGREE);
        VarnoGameManager.Instance.ReceiveMissionRewardReq(mission.n_ID, rewards =>
        {
            RewardScreens.Show(rewards, RewardDelay);
            _shown.Claimed.CheckTargetToInvoke();
            if (Exists(this)) Setup(_shown.Condition, _shown.Filter, _shown.Difficulty, _shown.Claimed);
        });
    }
}

/// <summary>One present: wrapped, ready or empty.</summary>
public sealed class StarConditionComponentUnit : Component
{
    public enum RewardState { NOT_REACHED = 0, REACH = 1, RECEIVED = 2 }

    private const float Tilt = 10, TiltTime = 0.2f, Rest = 0.5f, Least = 0.75f, Most = 1.25f;

    [Bound] private SceneObject imgIcon = null!, gift = null!, imgReachGlow = null!, imgReachTip = null!;
    [Bound] private Text textStar = null!;

    private int idx;
    private Action<int>? m_cb;

    /// <param name="part">How far along the way it stands: what takes more stars looks like more.</param>
    public void Setup(int index, int stars, float part, RewardState state, Action<int> clicked)
    {
        gift.Transform.LocalScale = new(float.Lerp(Least, Most, part));
        (idx, m_cb, textStar.Value) = (index, clicked, stars.ToString(System.Globalization.CultureInfo.InvariantCulture));
        imgReachGlow.IsOn = state == RewardState.RECEIVED;
        imgReachTip.IsOn = state == RewardState.REACH;
        if (state == RewardState.REACH) Wiggle(Tilt);
    }

    /// <summary>What waits to be claimed tilts to one side, to the other, and rests.</summary>
    private void Wiggle(float to) => Tweens.Value(this, 0, to, TiltTime, (float turn) => imgIcon.Transform.LocalEuler = new(0, 0, turn)).With(Ease.QuadInOut).Repeat(Loop.PingPong, 2)
        .Delay(to > 0 ? Rest : 0).OnComplete(() => Wiggle(-to));

    public void OnClickUnit() => m_cb?.Invoke(idx);
}
