namespace Varno.Battle;

/// <summary>Where a stage puts its players, once each.</summary>
public sealed class StageStartPoint : StageSLBase
{
    private bool _talks, _hasTalked;

    public StageStartSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.START_OBJ;
    public override bool IsNeedClip() => false;
    public override void LoadByString(string sLoad) => Data = StageStartSL.Load(sLoad);
    /// <summary>Whoever comes back is put where he was.</summary>
    public override void Pass(StateText state) { }

    protected override void OnLateFrame()
    {
        if (!StageUpdate.gbStageReady || MustTalk()) return;
        SceneObject.IsOn = false;
        StageSyncManager.Instance.bIgnoreReadyGo = !Data.bShowReadyGo;
        GenericEventManager events = GenericEventManager.Instance;
        if (StageUpdate.gbRegisterPvpPlayer) events.NotifyEvent(EventManager.ID.STAGE_REGISTER_PVP_SPAWNPOS, Transform.Position, Data.StartID, Data.bLookDir);
        else if (VarnoBattleServerManager.Instance.bIsReConnect) return;
        else if (StageUpdate.gbGeneratePvePlayer)
            events.NotifyEvent(EventManager.ID.STAGE_GENERATE_PVE_PLAYER, new EventManager.StageGeneratePlayer { nMode = Data.bOnlyGenerateOne ? 2 : 0, nID = Data.StartID, vPos = Transform.Position, bLookDir = Data.bLookDir });
        else if (StageUpdate.bIsHost) PlayerBuilder.BuildLocal(Transform.Position, Data.bLookDir ? CharacterDirection.LEFT : CharacterDirection.RIGHT, Data.bShowStartEffect);
    }

    /// <summary>The first time a stage is played it may begin with a talk.</summary>
    private bool MustTalk()
    {
        int stage = StageHelper.Instance.nLastStageID;
        if (Data.nOpeningTalkID == 0 || _hasTalked || PlayerNetManager.Instance.dicStage.ContainsKey(stage) && !StageHelper.Instance.RepeatsStory) return false;
        if (ShortNames.Data.STAGE_TABLE_DICT.TryGetValue(stage, out STAGE_TABLE? row) && row.n_DIFFICULTY > 1) return false;
        if (_talks) return true;
        _talks = true;
        StageTalk.Play(Data.nOpeningTalkID, () => _hasTalked = true);
        return true;
    }
}
