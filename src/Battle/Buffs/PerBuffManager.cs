namespace Varno.Battle;

/// <summary>The buffs of one fighter: what is there, and what it adds up to. Others add, remove and time them.</summary>
public sealed partial class PerBuffManager
{
    private readonly MeasureGauge _gauge;
    private readonly BuffGuard _guard;
    private readonly BuffAdding _adding;
    private readonly BuffRemoval _removal;
    private readonly BuffClock _clock;
    private readonly BuffLooks _looks;
    private readonly BuffSync _sync;
    private float fInitAtkDmgPercent;
    private bool bNeedCalcStatus, bUpdateBarUI;

    public PerBuffManager()
    {
        sBuffStatus = new(this);
        (_gauge, _looks, _guard) = (new(this), new(this), new(this));
        _removal = new(this, _looks);
        _adding = new(this, _guard, _looks);
        _clock = new(this, _gauge);
        _sync = new(this, _adding);
    }

    /// <summary>In the order they came.</summary>
    public List<PerBuff> listBuffs { get; } = [];
    public BuffStatus sBuffStatus { get; }
    public StageObjBase? SOB { get; private set; }
    public int nMeasureNow { get => _gauge.Now; set => _gauge.Now = value; }
    /// <summary>0 when the fighter has no gauge.</summary>
    public int nMeasureMax { get => _gauge.Max; set => _gauge.Max = value; }

    /// <summary>Hears of every change that a bar shows.</summary>
    public event Action<PerBuffManager>? UpdateBuffBar;

    /// <summary>Whose hero this is decides about his buffs; other devices guess until they hear of it.</summary>
    internal bool IsGuess =>
        StageUpdate.gbIsNetGame && SOB is VarnoCharacter { bNeedUpdateAlways: false } hero && hero.sNetSerialID != GameServerService.Instance.PlayerIdentify;

    internal static CONDITION_TABLE? RowOf(int id) => Data.CONDITION_TABLE_DICT.GetValueOrDefault(id);

    /// <summary>Belongs to a fighter from now on, who begins without buffs.</summary>
    public void Init(StageObjBase owner)
    {
        SOB = owner;
        _gauge.Begin(owner.tRefPassiveskill ??= new());
        StopLoopSE();
        ClearBuff();
        _looks.Forget();
        fInitAtkDmgPercent = EventBonus(owner);
        CalcStatus();
        bUpdateBarUI = true;
    }

    /// <summary>Running events favour some heroes and weapons.</summary>
    private static int EventBonus(StageObjBase owner)
    {
        int bonus = 0;
        if (owner is not VarnoCharacter { SetPBP: { } built } hero || BattleInfoUI.Instance is not { } screen) return bonus;
        foreach (EVENT_TABLE row in screen.tNowEvent)
            if (row.n_SP_TYPE == 3 && row.n_SP_ID == hero.CharacterID) bonus += row.n_BONUS_RATE - 100;
            else if (row.n_SP_TYPE == 2)
                foreach (int weapon in built.WeaponList)
                    if (weapon == row.n_SP_ID) bonus += row.n_BONUS_RATE - 100;
        return bonus;
    }

    /// <summary>Sums all buffs up anew.</summary>
    public void CalcStatus()
    {
        bNeedCalcStatus = false;
        sBuffStatus.Sum(listBuffs, fInitAtkDmgPercent);
        _looks.Darken();
        SOB?.BuffChangeCheck();
    }

    /// <summary>The bar, and the sum if that has changed, follow at the end of the tick, or with <see cref="CatchUp"/>.</summary>
    internal void Changed(bool sum = true)
    {
        bNeedCalcStatus |= sum;
        bUpdateBarUI = true;
    }

    internal void CatchUp()
    {
        if (bNeedCalcStatus) CalcStatus();
        if (!bUpdateBarUI) return;
        bUpdateBarUI = false;
        UpdateBuffBar?.Invoke(this);
    }

    /// <summary>One logic tick. Whoever a script holds, in a talk for instance, neither burns nor loses a gift meanwhile; foes are held by themselves.</summary>
    public void UpdateBuffTime()
    {
        if (SOB is EnemyControllerBase || !StageSyncManager.HoldsPlayers) _clock.Tick();
        else CatchUp();
    }

    internal void HurryGauge(float seconds) => _gauge.Hurry(seconds);
    public void AddMeasure(int nAdd, bool bNeedSync = false) => _gauge.Add(nAdd, bNeedSync);
    /// <summary>Lets shields take a hit, and tells what gets through.</summary>
    public int ReduceDmgByEnergyShield(int nDmg) => _removal.Absorb(nDmg);

    /// <summary>Adds a buff of the table; a negative id is a marker of somebody's own. Who is immune doesn't get it.</summary>
    public PerBuff? AddBuff(int nBuffID, int nAtk, int nMaxHP, int nskillid, string sAdderID = "", ADD_BUFF_BIT_PARAM how = ADD_BUFF_BIT_PARAM.None) =>
        _adding.Add(new(nBuffID, nAtk, nMaxHP, nskillid, sAdderID), how);
    /// <summary>Gets a buff that was taken from somebody else.</summary>
    internal void Loot(PerBuff buff) => _adding.TakeOver(buff, isLoot: true);
    public void AddBuffAndApplyCurrentBuffStatus(SKILL_TABLE skill) => _adding.Move((int)skill.f_EFFECT_X, (int)skill.f_EFFECT_Y);
    /// <summary>A ward against this buff is there.</summary>
    public bool CheckHasAntiBuff(int newBuffId, int newBuffEffectId) => _guard.FindWard(newBuffId, newBuffEffectId) is not null;
    public void DoAntiBuff() => _removal.SpendWard();

    public void RemoveBuffByBullet(SKILL_TABLE skill, CHECH_BUFF_TYPE buffType) => BuffDispel.Remove(skill, this, buffType);
    public void BuffStackDown(int buffID, int subValue) => _removal.StackDown(buffID, subValue);
    public void RemoveBuff(BUFF_TYPE kind) => _removal.OfKind(kind);
    /// <summary>The last one of that id.</summary>
    public void RemoveBuffByBuffID(int buffId) => _removal.LastOfId(buffId);
    /// <summary>All of that id, with what they did to the fighter.</summary>
    public void RemoveBuffByCONDITIONID(int id) => _removal.AllOfId(id);
    /// <summary>The mark that one player has set. All games hear of it, unless one of them has told.</summary>
    public void RemoveMarkedEffect(int buffId, string playerId, bool fromNet = false) => _removal.Mark(buffId, playerId, tell: !fromNet);
    public void ClearBuff() => _removal.All(plain: true);
    /// <summary>Takes all of them off him, with what they did to him.</summary>
    public void EndAll() => _removal.All(plain: false);
    internal void RemoveAt(int index, bool plain) => _removal.At(index, plain);
    public void CheckDelBuffTrigger(int buffId, DEL_BUFF_TYPE why, bool evenIfGone = false) => _removal.Tell(buffId, why, evenIfGone);

    public void SwitchBuffFX(bool bShow) => _looks.Switch(bShow);
    public void StopLoopSE() => _looks.StopLoops();

    /// <summary>Brings the copy of another player's hero in line with what that player says.</summary>
    public void SyncByNetBuff(List<PerBuff> received, bool bIgnoreWaitNetSync = false) => _sync.Follow(received, bIgnoreWaitNetSync);
}
