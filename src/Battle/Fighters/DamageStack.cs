using DmgStack = Varno.Battle.BulletBase.DmgStack;

namespace Varno.Battle;

/// <summary>
/// Hits on a fighter that other players have worked out. They wait until this device shows the moment in which they happened.
/// Health follows from two sums that only grow, so that it comes out the same however late, often or mixed up the news arrives.
/// </summary>
internal sealed class DamageStack(StageObjBase owner)
{
    private readonly HurtPassParam _hit = new();

    /// <summary>The newest last.</summary>
    public List<DmgStack> Waiting { get; } = [];

    /// <summary>Runs what need not wait any more.</summary>
    public void RunDue()
    {
        if (Waiting.Count == 0) return;
        int now = owner.GetNowRecordNO();
        for (int i = Waiting.Count - 1; i >= 0; i--)
            if (i < Waiting.Count && IsDue(Waiting[i], now) && RunAt(i))
            {
                Waiting.Clear();
                return;
            }
    }

    /// <summary>Runs what one bullet did.</summary>
    public void RunOf(int recordId, int netId)
    {
        for (int i = Waiting.Count - 1; i >= 0; i--)
            if (i < Waiting.Count && Waiting[i].nRecordID == recordId && Waiting[i].nNetID == netId && RunAt(i)) return;
    }

    /// <summary>Foes follow no inputs, so for them everything is due.</summary>
    private static bool IsDue(DmgStack news, int now)
    {
        if (news.nNetID == 0) return now == -1 || news.nRecordID + 1 < now;
        return StageUpdate.GetPlayerByID(news.sPlayerID) is not { } hero || hero.GetNowRecordNO() > news.nRecordID && !IsComing(news, hero);
    }

    /// <summary>The shot still flies toward him here. One that has passed him won't hit him any more, and nobody wants to be hurt long after it.</summary>
    private static bool IsComing(DmgStack news, VarnoCharacter hero) =>
        StageUpdate.NowHasBullet(news.nRecordID, news.nNetID) is >= 0 and var at && Fight.Now.Bullets[at] is var shot && Vector3.Dot(hero.AimPosition - shot.Transform.Position, shot.Direction) > 0;

    private bool RunAt(int index)
    {
        DmgStack news = Waiting[index];
        Waiting.RemoveAt(index);
        return Run(news);
    }

    /// <summary>Takes over what a hit or a heal has done, unless it has fallen meanwhile. Tells whether it was deadly.</summary>
    public bool Run(DmgStack news)
    {
        if (owner.Hp < 1) return false;
        if (news.nDmg > 0) return TakeHit(news);
        if (news.nDmg == 0) owner.ShowDamage(0, news.nDamageType == (int)DamageType.Reduce ? DamageType.Reduce : DamageType.Miss);
        else
        {
            if (owner.Learn(news.nHealHP, 0)) owner.UpdateHurtAction();
            owner.ShowDamage(-news.nDmg, DamageType.Recover);
        }
        return false;
    }

    private bool TakeHit(DmgStack news)
    {
        (_hit.dmg, _hit.Told, _hit.nSubPartID, _hit.wpnType, _hit.owner) = (news.nDmg, 0, news.nSubPartID, (WeaponType)news.nWeaponType, news.sOwner);
        _hit.S_Direction = owner is VarnoCharacter ? new(news.fWay, 0, 0) : default;
        _hit.SetIsPlayer(StageUpdate.GetPlayerByID(news.sShotPlayerID) is not null);
        owner.HitBackV3(news.vHitBack);
        bool deadly = news.nEndHP <= 0;
        int shown;
        if (deadly)
        {
            owner.Hp = 0;
            shown = news.nDmg - news.nEnergyShield;
            owner.selfBuffManager.ReduceDmgByEnergyShield(owner.selfBuffManager.sBuffStatus.nEnergyShield);
        }
        else
        {
            shown = news.nHP - news.nEndHP;
            TakeFromShield(news);
            // The sums change its health; the hit only makes it flinch.
            (_hit.dmg, _hit.Told) = (0, news.nDmg);
            owner.Learn(news.nHealHP, news.nDmgHP);
        }
        owner.Hurt(_hit);
        owner.ShowDamage(Math.Max(shown, 0), shown < 1 ? DamageType.Reduce : (DamageType)news.nDamageType);
        return deadly;
    }

    private void TakeFromShield(DmgStack news)
    {
        PerBuffManager buffs = owner.selfBuffManager;
        if (news.nEnergyShield <= news.nDmg && buffs.sBuffStatus.nEnergyShield == 0 && news.nBreakEnergyShieldBuffID > 0)
            buffs.CheckDelBuffTrigger(news.nBreakEnergyShieldBuffID, PerBuffManager.DEL_BUFF_TYPE.ShieldBroken, evenIfGone: true);
        buffs.ReduceDmgByEnergyShield(Math.Min(news.nDmg, news.nEnergyShield));
    }
}
