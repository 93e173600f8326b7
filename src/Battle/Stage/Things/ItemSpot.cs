using System.Globalization;

namespace Varno.Battle;

/// <summary>A place where something helpful lies, or from which it is thrown. After it was taken the next one comes, if there is to be a next one.</summary>
internal sealed class ItemSpot(MapObjEvent map) : MapThing(map)
{
    private const string Lies = "0", Taken = "1";
    private const int Gift1 = 960006, Gift2 = 960007, Parts = 10_000;

    private float _left;
    private int _shown = -1;
    private SceneObject? _look;

    public override void Ready()
    {
        Map.bCheckAble = false;
        foreach (MutliMove item in Map.Lists.listMutliMove) StageItems.Load(item.nIntParam1);
        if (Data.nSetID == 0) Map.Start(Data.fDelayTime);
    }

    private bool Throws => Data.mapEvent == (int)MapEventEnum.SHOT_ITEM_BULLET;
    private bool Fits(int i) => Map.Lists.listMutliAni.ElementAtOrDefault(i)?.nIntParam2 is not { } difficulty || difficulty == 0 || difficulty == StageUpdate.gDifficulty;

    public override void Run()
    {
        if ((_left -= Step) > 0 || !StageUpdate.bIsHost) return;
        Map.IsRunning = false;
        List<MutliMove> items = Map.Lists.listMutliMove;
        float all = 0;
        for (int i = 0; i < items.Count; i++) all += Fits(i) ? items[i].fMoveTime : 0;
        float roll = VarnoBattleUtility.Random(0, Parts) * all / Parts;
        _shown = -1;
        for (int i = 0; i < items.Count && _shown < 0; i++)
            if (Fits(i) && (roll -= items[i].fMoveTime) <= 0) _shown = i;
        if (_shown < 0) return;
        Map.TellEvent(string.Create(CultureInfo.InvariantCulture, $"{Lies},{_shown}"));
        Show();
    }

    private void Show()
    {
        List<MutliMove> items = Map.Lists.listMutliMove;
        if (Throws) StageItems.Put(items[_shown].nIntParam1, Map.Transform.Position, Data.MoveToPos == default ? null : Data.MoveToPos);
        else (Map.bCheckAble, _look) = (true, StageItems.Show(items[_shown].nIntParam1, Map.Transform));
    }

    public override void Begin(Transform? cause)
    {
        if (cause is not null && cause.SceneObject.Get<VarnoCharacter>() is null && cause.SceneObject.Get<RideBaseObj>() is null) return;
        if (!Map.bCheckAble)
        {
            Map.Start(Data.fDelayTime);
            return;
        }
        // The host sees who was first.
        if (!StageUpdate.bIsHost) return;
        Take();
        _left = Data.fMoveTime;
        Map.Start(0);
        if (_shown < 0 || (cause?.SceneObject.Get<VarnoCharacter>() ?? cause?.SceneObject.Get<RideBaseObj>()?.MasterPilot) is not { } taker) return;
        Map.TellEvent(string.Create(CultureInfo.InvariantCulture, $"{Taken},{_shown},{taker.sPlayerID}"));
        Use(taker);
    }

    private void Take()
    {
        Map.bCheckAble = false;
        if (EngineObject.Exists(_look)) EngineObject.Remove(_look);
        _look = null;
    }

    /// <summary>Whoever has to lead later knows when the next one may come.</summary>
    public override void Pass(StateText state)
    {
        bool lies = Map.bCheckAble;
        (_left, _shown) = (state.Pass(_left), state.Pass(_shown));
        if (!state.IsTold) return;
        Take();
        if (lies && (uint)_shown < (uint)Map.Lists.listMutliMove.Count) Show();
    }

    public override void Hear(string[] what)
    {
        _shown = int.Parse(what[1], CultureInfo.InvariantCulture);
        if ((uint)_shown >= (uint)Map.Lists.listMutliMove.Count) return;
        Take();
        // Whoever has to lead later knows when the next one may come.
        (_left, Map.IsRunning) = (Data.fMoveTime, what[0] == Taken);
        if (what[0] == Lies) Show();
        else if (StageUpdate.GetPlayerByID(what[2]) is { } taker) Use(taker);
    }

    /// <summary>It is for the ride in which he sits. Whoever stands on a deck has his own wounds.</summary>
    private void Use(VarnoCharacter taker)
    {
        Transform cause = taker.Outside.Transform;
        int skill = Map.Lists.listMutliMove[_shown].nIntParam1;
        Map.SoundSource.PlaySE("BattleSE", skill is Gift1 or Gift2 ? "bt_getitem02" : "bt_getitem01");
        GenericEventManager events = GenericEventManager.Instance;
        events.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam { tTrans = cause, nSkillID = skill, bAtkNoCast = true, bBuff = true, tPos = Map.Transform.Position });
        if (Map.Lists.listMutliAni.ElementAtOrDefault(_shown) is { } more)
        {
            if (more.nIntParam1 != 0) events.NotifyEvent(EventManager.ID.REGISTER_STAGE_PARAM, new EventManager.RegisterStageParam { nMode = 0, nStageSecret = more.nIntParam1 });
            if (int.TryParse(more.aniName.Split(',')[0], out int id)) Call(id, cause);
        }
    }
}
