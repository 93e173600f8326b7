namespace Varno.LocalServer;

/// <summary>Takes heroes and weapons into the Shelf, and counts what their entries are worth.</summary>
internal sealed class GalleryRules : AnswerRules
{
    public GalleryUnlockRes Answer(GalleryUnlockReq r, Call call)
    {
        var player = new KeptBelongings(call);
        var answer = new GalleryUnlockRes { Code = (int)Code.GALLERY_UNLOCK_SUCCESS };
        foreach (int id in r.GalleryIDList.Distinct())
        {
            // Cards have a call of their own.
            if (player.GalleryRows.GetValueOrDefault(id) is not { n_TYPE: not (int)GalleryType.Card } entry) throw new Refusal(Code.GALLERY_UNLOCK_DATA_ERROR);
            if (call.Player.Gallery.Exists(g => g.GalleryID == id)) throw new Refusal(Code.GALLERY_UNLOCK_ALREADY_ACHIEVE);
            if (!Galleries.IsMet(player, entry, 0)) throw new Refusal(Code.GALLERY_UNLOCK_CONDITION_NOT_FOUND);
            // One answer tells the experience of one gallery.
            if (answer.GalleryExpInfo is { } other && other.GalleryType != entry.n_TYPE) throw new Refusal(Code.GALLERY_TYPE_NOT_FOUND);
            answer.GalleryExpInfo ??= call.Player.GalleryExp.Find(e => e.GalleryType == entry.n_TYPE);
            if (answer.GalleryExpInfo is null) call.Player.GalleryExp.Add(answer.GalleryExpInfo = new() { GalleryType = (sbyte)entry.n_TYPE });
            answer.GalleryExpInfo.Exp += entry.n_EXP;
            answer.GalleryList.Add(new() { GalleryID = id });
            call.Player.Gallery.Add(new() { GalleryID = id });
        }
        return answer;
    }
}
