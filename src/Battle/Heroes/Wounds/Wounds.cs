namespace Varno.Battle;

/// <summary>What a hit does to a hero: guard and shields first, then health, then what is seen and heard of it.</summary>
public sealed class Wounds(VarnoCharacter hero)
{
    /// <summary>Milliseconds between two cries, at least and at most.</summary>
    private const int CrySoonest = 1000, CryLatest = 2000;
    /// <summary>Below these parts of his health he says how bad it is, once each.</summary>
    private static readonly (float Below, Voice Says)[] Pinches = [(0.5f, Voice.PINCH1), (0.35f, Voice.PINCH2), (0.2f, Voice.PINCH3)];
    /// <summary>Below that part a signal reminds the player, every so many ticks.</summary>
    private const float NearlyDown = 0.25f;
    /// <summary>The owner of hits that no fighter deals.</summary>
    private const string Stage = "STO";
    private const int RemindEvery = 82;
    /// <summary>Seen where a blow ends that doesn't get through to him, so far before his body.</summary>
    internal const string Spark = "fxhit_guarded";
    private const float Guard = 0.6f;

    private readonly VarnoTimer _safe = VarnoTimerManager.GetTimer(TimerMode.FRAME), _sinceCry = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private int _nextCry = -1, _pinches, _reminder;

    /// <summary>For a moment after a hit nothing hurts him, but for other players.</summary>
    public bool IsSafe => !StageUpdate.gbRegisterPvpPlayer && _safe.IsStarted() && _safe.GetMillisecond() < VarnoConst.PVE_IFRAME_DURATION;

    internal void Forget() => _pinches = 0;

    /// <summary>Takes a hit whose damage is known. Answers the health that is left.</summary>
    public int Take(HurtPassParam hit)
    {
        bool isSafe = VarnoBattleUtility.GlobalInvincible || hero.GuardTransform?.Contains(hit.nSubPartID) == true;
        // Whom another player's game has beaten no guard saves any more.
        if (hero.Hp > 0 && (isSafe || hero.Control?.GuardCalculate(hit) == true))
        {
            if (!isSafe)
            {
                Feel();
                if (!hit.IsAilment) FxManager.Instance.Play(Spark, hero.AimPosition - new Vector3(Guard * MathF.Sign(hit.S_Direction.X), 0, 0), Quaternion.Identity);
            }
            hero.UpdateHurtAction();
            return hero.Hp;
        }
        if (hero.Control?.ShieldDmgReduce(hit) is { } percent and < 100) hit.dmg = (int)MathF.Round(percent * hit.dmg * 0.01f);
        _safe.TimerStart();
        if (hit.dmg >= 0) Feel();
        hit.dmg = hero.selfBuffManager.ReduceDmgByEnergyShield(hit.dmg);
        hero.Hp -= hit.dmg;
        hero.UpdateHurtAction();
        if (hero.Hp < 1)
        {
            hero.TriggerDeadAfterHurt(hit.owner);
            (hero.Hp, _pinches) = (0, 0);
            return 0;
        }
        Flash(hero.CharacterMaterials);
        hero.Meshes.ForEachInHand(Flash);
        Cry(hit.dmg);
        return hero.Hp;
    }

    private static void Flash(CharacterMaterial? look)
    {
        if (StageUpdate.gbRegisterPvpPlayer) look?.Hurt();
        else look?.Invincible();
    }

    /// <summary>Habits that wait for a wound wake, also when his guard has taken it. In a ride, whose strength is told, those of the weapon that he has put away sleep on.</summary>
    internal void Feel(WeaponStatus? ride = null)
    {
        WeaponStatus? status = ride ?? hero.Slots.Weapon.weaponStatus;
        (hero.Shots.LastStatus, hero.Shots.LastPoint) = (status, hero.Slots.Muzzle);
        if (hero.IsLocalPlayer) hero.tRefPassiveskill?.HurtTrigger(status?.nWeaponCheck ?? 0, hero.selfBuffManager, hero.Shots.FromLastPoint);
    }

    private void Cry(int damage)
    {
        if (!hero.IsLocalPlayer || _sinceCry.IsStarted() && _sinceCry.GetMillisecond() <= _nextCry)
        {
            CheckPlayWeakVoice();
            return;
        }
        if (damage > 0 && !CheckPlayWeakVoice()) hero.Hooks.PlayVoiceCB(Voice.HURT1);
        _nextCry = LooseRandom.Range(CrySoonest, CryLatest);
        _sinceCry.TimerStart();
    }

    /// <summary>One step at a time, however hard the hit was. Whoever is above half again can say all of it anew.</summary>
    private bool CheckPlayWeakVoice()
    {
        if (StageUpdate.gbRegisterPvpPlayer && !hero.IsLocalPlayer) return false;
        float left = (float)hero.Hp / hero.MaxHp;
        if (_pinches < Pinches.Length && left < Pinches[_pinches].Below)
        {
            hero.Hooks.PlayVoiceCB(Pinches[_pinches++].Says);
            return true;
        }
        if (left > 0.5f) _pinches = 0;
        return false;
    }

    /// <summary>Reminds the player of his health while little is left.</summary>
    internal void Remind()
    {
        if (!hero.IsLocalPlayer || hero.Hp < 1 || hero.Hp >= hero.MaxHp * NearlyDown) _reminder = 0;
        else if (_reminder++ % RemindEvery == 0) hero.PlaySE("BattleSE", "bt_hp_low");
    }

    /// <summary>What a pit does to him, by a part of his whole health. All players hear of it.</summary>
    public int TakePercent(float percent, string owner)
    {
        int damage = (int)MathF.Round(hero.MaxHp * percent * 0.01f);
        BulletBase.DmgStack told = Fight.Now.Hit;
        told.Begin(hero, "", damage);
        hero.Hurt(new() { dmg = damage, owner = owner });
        told.End(hero);
        told.sOwner = Stage;
        told.Send();
        return hero.Hp;
    }
}
