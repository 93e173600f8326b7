using System.Globalization;

namespace Varno.Battle;

/// <summary>Shots that follow from another one's hit or end, and how all players see them alike.</summary>
public abstract partial class BulletBase
{
    private const string TargetNews = "BB#", FlagNews = "FB#";

    /// <summary>Where such a shot begins, and where it flies.</summary>
    protected virtual Vector3 GetCreateBulletPosition => Transform.Position;
    protected virtual Vector3 GetCreateBulletShotDir => Direction;

    /// <summary>Fires a row from here, with this shot's values.</summary>
    public void CreateBulletDetail(SKILL_TABLE row)
    {
        int facing = (int)(Shooter?.direction ?? CharacterDirection.RIGHT);
        if (Load(row, nRecordID, NextNumber(), facing) is not { } next) return;
        Vector3 from = (Trigger)row.n_TRIGGER == Trigger.HIT_EX5_RIGHT_NOW && LastTarget is { } target ? target : GetCreateBulletPosition;
        IAimTarget? aim = row.n_TRACKING > 0 ? Target : null;
        next.Active(from, GetCreateBulletShotDir, TargetMask, aim);
        if (StageUpdate.gbIsNetGame) Tell(next, row, from, facing, aim as StageObjBase);
    }

    /// <summary>Each shot that follows has a number of its own, by which all players find it.</summary>
    private int NextNumber() => unchecked(nNetID * 1000 + 1000 + _followers++);

    /// <summary>Another shot of its shooter, as strong as this one and still to be started. Those without numbers everybody's game makes by itself.</summary>
    protected BulletBase? Load(SKILL_TABLE? row, int record = 0, int number = 0, int facing = 1)
    {
        if (row is null || Take(row) is not { } next) return null;
        next.UpdateBulletData(row, Owner, record, number, facing);
        CopyValues(next);
        PassiveValues.Add(next);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_BULLET_REGISTER, next);
        return next;
    }

    /// <summary>The row that hangs on its own, with all that the shooter's passives change in it.</summary>
    protected SKILL_TABLE? Linked
    {
        get
        {
            if (!Data.SKILL_TABLE_DICT.TryGetValue(GetBulletData.n_LINK_SKILL, out SKILL_TABLE? row)) return null;
            refPSShooter?.ReCalcSkill(ref row);
            return RefPassiveskill.TakeAfter(row, GetBulletData);
        }
    }

    /// <summary>It lets that row out itself, when its time has come. Else whoever shoots does so at once.</summary>
    public virtual bool KeepsLink => false;
    /// <inheritdoc cref="KeepsLink"/>
    public static bool IsKeptBy(SKILL_TABLE row) => PoolManager.Instance.PatternOf(row.s_MODEL) is BulletBase { KeepsLink: true };

    private int OriginalHit => nHit - (refPSShooter?.GetAddStatus((int)RefPassiveskill.SKILL_STATUS_ADD_TYPE.HIT, nWeaponCheck) ?? 0);

    /// <summary>Another shot of the same values, before passives.</summary>
    protected void CopyValues(BulletBase to)
    {
        (to.nHp, to.nAtk, to.nZor, to.nHit, to.nZorDmgPercent, to.nReduceBlockPercent) = (nHp, nOriginalATK, nOriginalZOR, OriginalHit, nZorDmgPercent, nReduceBlockPercent);
        (to.nOriginalATK, to.nOriginalZOR, to.nWeaponCheck, to.nWeaponType, to.BulletLevel) = (nOriginalATK, nOriginalZOR, nWeaponCheck, nWeaponType, BulletLevel);
        (to.fDmgFactor, to.fZorFactor, to.fZorDmgFactor, to.fMissFactor) = (fDmgFactor, fZorFactor, fZorDmgFactor, fMissFactor);
        (to.refPBMShooter, to.refPSShooter, to.isPetBullet) = (refPBMShooter, refPSShooter, isPetBullet);
    }

    private void Tell(BulletBase next, SKILL_TABLE row, Vector3 from, int facing, StageObjBase? aim)
    {
        NetBulletData told = StageResManager.GetObjFromPool<NetBulletData>();
        told.sNetSerialID = refPBMShooter?.SOB?.sNetSerialID ?? "";
        (told.nHP, told.nATK, told.nZOR, told.nHIT) = (nHp, nOriginalATK, nOriginalZOR, OriginalHit);
        (told.nWeaponCheck, told.nWeaponType, told.nZorDmgPercent, told.nReduceBlockPercent) = (nWeaponCheck, nWeaponType, nZorDmgPercent, nReduceBlockPercent);
        (told.fAtkDmgPercent, told.fZorPercent, told.fZorDmgPercent, told.fMissPercent) = (fDmgFactor - 100, fZorFactor - 100, fZorDmgFactor - 100, fMissFactor);
        (told.vPos, told.vShotDir, told.nDirect, told.nRecordNO, told.nBulletID) = (from, GetCreateBulletShotDir, facing, nRecordID, next.nNetID);
        (told.nSkillID, told.tNetSkillTable, told.sShotTransPath) = (0, "", "");
        if (Data.SKILL_TABLE_DICT.TryGetValue(row.n_ID, out SKILL_TABLE? known)) (told.nSkillID, told.tNetSkillTable) = (known.n_ID, NetDiffDataPacker.Pack(row, known));
        told.sTargerNetID = aim?.sNetSerialID ?? "";
        StageUpdate.Tell(FighterWord.Shot, JsonHelper.Serialize(told), evenAsGuest: true);
        StageResManager.BackObjToPool(told);
    }

    /// <summary>Tells the others whom it follows.</summary>
    protected void SendTargetMsg()
    {
        if (StageUpdate.gbIsNetGame && Target is StageObjBase who) Keep($"{TargetNews}{Name},{who.sNetSerialID}");
    }

    /// <summary>Whom the shooter's own player says that it follows.</summary>
    protected void GetTargetByPerGameSaveData()
    {
        string begin = $"{TargetNews}{Name},";
        if (Fetch(text => text.StartsWith(begin, StringComparison.Ordinal)) is { } news) Target = StageUpdate.GetSOBByNetSerialID(news[begin.Length..]);
    }

    protected void SendBulletFlagMsg(int nSet)
    {
        if (StageUpdate.gbIsNetGame) Keep(string.Create(CultureInfo.InvariantCulture, $"{FlagNews}{Name},{nSet}"));
    }

    protected bool GetBulletFlagByPerGameSaveData(int nSet)
    {
        string all = string.Create(CultureInfo.InvariantCulture, $"{FlagNews}{Name},{nSet}");
        return Fetch(text => text == all) is not null;
    }

    /// <summary>Another one of its volley, which every player's game makes by itself and in the same order.</summary>
    private protected void NameTwin(BulletBase twin) => twin._name = _name with { Place = ++_twins };

    /// <summary>Its place in its volley; the first one has 0.</summary>
    protected int PlaceInVolley => _name.Place;

    private string Name => string.Create(CultureInfo.InvariantCulture, $"{_name.Net}.{_name.Place},{_name.Record}");

    private static void Keep(string text) => StageUpdate.Tell(FighterWord.Kept, text, evenAsGuest: true);

    private static string? Fetch(Predicate<string> fits)
    {
        List<string> kept = StageRun.Current.Results;
        int at = StageUpdate.gbIsNetGame ? kept.FindLastIndex(fits) : -1;
        if (at < 0) return null;
        string text = kept[at];
        kept.RemoveAt(at);
        return text;
    }
}
