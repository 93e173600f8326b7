namespace Varno.Battle;

/// <summary>Where a stage puts its players, once each.</summary>
public sealed class StageStartPoint : StageSLBase
{
    private bool _isTalking;

    public StageStartSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.START_OBJ;
    public override bool IsNeedClip() => false;
    public override void LoadByString(string sLoad)
    {
        Data = StageStartSL.Load(sLoad);
        if (Data.nOpeningTalkID != 0) StageResManager.LoadScenario(Data.nOpeningTalkID);
    }

    /// <summary>Whoever comes back is put where he was.</summary>
    public override void Pass(StateText state) { }

    /// <summary>Whoever sits here begins there.</summary>
    internal bool IsMine => StageUpdate.gbRegisterPvpPlayer ? VarnoBattleServerManager.Instance.GetMainPlayerTeam() == Data.StartID + 1
        : !Data.bOnlyGenerateOne || Data.StartID == (StageUpdate.gbIsNetGame ? VarnoBattleServerManager.Instance.ListMemberInfo.FindIndex(m => m.PlayerId == GameServerService.Instance.PlayerIdentify) : 0);

    /// <summary>As in any other talk, foes wait meanwhile.</summary>
    private void Talk(bool begins)
    {
        _isTalking = begins;
        STAGE_CTRL_EVENT order = begins ? STAGE_CTRL_EVENT.CTRL_LOCK_ALLENEMY : STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL, SceneObject, new StageCtrlInsTruction { tStageCtrl = (int)order });
    }

    protected override void OnLateFrame()
    {
        if (!StageUpdate.gbStageReady || _isTalking) return;
        if (Data.nOpeningTalkID is not 0 and int talk && !ScriptCommands.WasCleared())
        {
            Data.nOpeningTalkID = 0;
            Talk(true);
            StageTalk.Play(talk, () => Talk(false));
            return;
        }
        SceneObject.IsOn = false;
        StageSyncManager.Instance.bIgnoreReadyGo = !Data.bShowReadyGo;
        GenericEventManager events = GenericEventManager.Instance;
        if (StageUpdate.gbRegisterPvpPlayer) events.NotifyEvent(EventManager.ID.STAGE_REGISTER_PVP_SPAWNPOS, Transform.Position, Data.StartID, Data.bLookDir);
        else if (VarnoBattleServerManager.Instance.bIsReConnect) return;
        else if (StageUpdate.gbGeneratePvePlayer) events.NotifyEvent(EventManager.ID.STAGE_GENERATE_PVE_PLAYER, Transform.Position, Data.bOnlyGenerateOne ? Data.StartID : (int?)null);
        else if (StageUpdate.bIsHost) PlayerBuilder.BuildLocal(Transform.Position, Data.bLookDir ? CharacterDirection.LEFT : CharacterDirection.RIGHT, Data.bShowStartEffect);
    }
}
