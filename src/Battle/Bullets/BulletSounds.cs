using System.Diagnostics.CodeAnalysis;

namespace Varno.Battle;

/// <summary>What is heard of a shot: its start, its hits, and what stops it.</summary>
internal sealed class BulletSounds(BulletBase bullet)
{
    private const string Sheet = "HitSE", Wound = "ht_player01";
    private static readonly string[] Guard = [Sheet, "ht_guard03", ""];

    private string[] _use = ["", "", ""], _hit = ["", "", ""], _guard = Guard;
    private bool _hasHit;

    /// <summary>Something hard was in the way.</summary>
    public bool MetWall { get; set; }
    /// <summary>Whomever it hits now sounds hard.</summary>
    public bool IsDulled { get; set; }
    /// <summary>Its row says what is heard when something stops it.</summary>
    public bool Clatters => _guard != Guard;
    /// <summary>Its end is heard although it hit nobody.</summary>
    public bool EndIsHeard { get; set; }

    /// <summary>Where it is heard: at itself, unless somebody lends it his own.</summary>
    [AllowNull]
    public SoundEmitter Source
    {
        get
        {
            if (field is not null && EngineObject.Exists(field)) return field;
            field = bullet.SceneObject.GetOrAdd<SoundEmitter>();
            field.Initial(VarnoSSType.HIT);
            return field;
        }
        set;
    }

    public void Load(SKILL_TABLE row)
    {
        VarnoTableHelper rows = VarnoTableHelper.Instance;
        (_use, _hit, _guard) = (rows.ParseSE(row.s_USE_SE), rows.ParseSE(row.s_HIT_SE), rows.ParseSE(row.s_HIT_BLOCK_SE));
        bool own = _guard[0] is not ("" or "null");
        if (!own) _guard = Guard;
        (EndIsHeard, MetWall, _hasHit, IsDulled) = (own, false, false, false);
    }

    public void Begin()
    {
        MetWall = false;
        if (bullet.isMuteSE || _use[0].Length == 0 || _use[2].Length == 0 && bullet.Shooter?.Sounds.IsNew(_use[1]) == false) return;
        Source.UpdateDistanceCall();
        if (bullet.isForceSE) Source.ForcePlaySE(_use[0], _use[1], bullet.SoundDelay);
        else Source.PlaySE(_use[0], _use[1], bullet.SoundDelay);
    }

    /// <summary>Sounds that last have a cue of their own for the end.</summary>
    public void End()
    {
        if (_use[0].Length > 0 && _use[2].Length > 0) Source.PlaySE(_use[0], _use[2]);
    }

    public void Pause(bool paused)
    {
        if (!bullet.isMuteSE) Source.Pause(paused);
    }

    public void Blocked()
    {
        if (bullet.isForceSE) Source.ForcePlaySE(_guard[0], _guard[1]);
        else Source.PlaySE(_guard[0], _guard[1]);
    }

    /// <summary>At its end: what it ran into, unless a hit was heard already. A burst sounds like a hit, whomever it meets.</summary>
    public void Impact(bool bursts)
    {
        if (bursts && _guard == Guard)
        {
            if (!_hasHit) PlayHit();
        }
        else if (MetWall || EndIsHeard) Blocked();
    }

    /// <summary>A machine clangs by itself, whatever hits it, and so does a shell of fired clay.</summary>
    public void Hit(StageObjBase? target)
    {
        (EndIsHeard, _hasHit) = (false, true);
        var hero = target as VarnoCharacter;
        bool isOwn = hero is { IsLocalPlayer: true };
        if (target is RideArmorController || hero is { UseHitSE: false } && (!isOwn || _hit[1] == Wound)) return;
        if (isOwn && hero!.UseHitSE) Source.PlaySE(Sheet, Wound);
        else if (IsDulled) Source.PlaySE(_guard[0], _guard[1]);
        else PlayHit(isFriendOrRival: hero is not null && !isOwn);
    }

    /// <summary>Only the player's own wounds sound like wounds. Heroes of others have the second cue of each kind.</summary>
    private void PlayHit(bool isFriendOrRival = false)
    {
        if (_hit is not [{ Length: > 0 } sheet, var cue, ..]) return;
        if (cue == Wound) cue = "ht_trw02";
        else if (isFriendOrRival && sheet == Sheet && (cue.EndsWith("01", StringComparison.Ordinal) || cue.EndsWith("03", StringComparison.Ordinal))) cue = cue[..^2] + "02";
        Source.PlaySE(sheet, cue);
    }

    /// <summary>Whoever keeps it off is heard himself.</summary>
    public void Bounced() => (EndIsHeard, _hasHit) = (false, true);

    /// <summary>Nothing came through.</summary>
    public void Guarded(StageObjBase target)
    {
        Bounced();
        if (target is EnemyControllerBase { GuardSE: [var sheet, var cue, ..] }) target.PlaySE(sheet, cue);
        else Source.PlaySE(Sheet, "ht_guard02");
    }
}
