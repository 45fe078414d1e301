package phone;

import com.facebook.appevents.a.AdJniHelper;
import java.util.HashMap;
import java.util.HashSet;
import java.util.Map;
import java.util.Set;

/**
 * A little ad network: loads, prices and shows units, and covers the game with one full-screen ad at a time.
 */
public final class AdNetwork {
    private enum Kind { BANNER, INTERSTITIAL, VIDEO }

    private final Later later;
    private final Map<String, Kind> kinds = new HashMap<>();
    private final Set<String> loaded = new HashSet<>();
    /** The full-screen ad from its show call to its close; it covers the game once it has opened. */
    private String shown = "";
    private boolean open;
    private double opened;

    AdNetwork(Later later) { this.later = later; }

    /** Learns what an id stands for; the hundreds of its type say so. */
    public synchronized void register(String adId, int adType) {
        kinds.put(adId, adType / 100 == 4 ? Kind.BANNER : adType / 100 == 3 ? Kind.VIDEO : Kind.INTERSTITIAL);
    }

    /** Loads a unit; answers of an earlier load do not come any more. */
    public synchronized void preload(String adId, String outcome) {
        Phone.oneOf(outcome, "loaded", "error", Phone.SILENT);
        later.drop("load " + adId);
        if (outcome.equals(Phone.SILENT)) return;
        later.in(0.1, "load " + adId, () -> AdJniHelper.nativeOnAdStartLoading(adId));
        later.in(1.0, "load " + adId, () -> {
            setLoaded(adId, outcome.equals("loaded"));
            if (outcome.equals("loaded")) {
                AdJniHelper.nativeOnAdLoaded(adId);
            } else {
                AdJniHelper.nativeOnAdLoadError(adId, false, "no fill");
            }
        });
    }

    /** Answers with a price, with the name of a price after "slot:", or with an error. */
    public void queryPrice(String adId, String outcome) {
        if (outcome.equals(Phone.SILENT)) return;
        if (outcome.equals("error")) {
            later.in(0.5, "price " + adId, () -> AdJniHelper.nativeCallbackOnPriceError(adId, "no price"));
        } else if (outcome.startsWith("slot:")) {
            String slot = outcome.substring("slot:".length());
            later.in(0.5, "price " + adId, () -> AdJniHelper.nativeCallbackOnGotEncryptCPM(adId, slot));
        } else {
            float price = Float.parseFloat(outcome);
            later.in(0.5, "price " + adId, () -> AdJniHelper.nativeCallbackOnPriceReady(adId, price));
        }
    }

    /** Answers with a bid token. */
    public void fetchToken(String adId, String outcome) {
        if (outcome.equals(Phone.SILENT)) return;
        if (outcome.equals("failed")) {
            Phone.after(0.5, () -> AdJniHelper.nativeOnGotQueryInfoFailed(adId));
        } else {
            Phone.after(0.5, () -> AdJniHelper.nativeOnGotQueryInfo(adId, outcome));
        }
    }

    /** Drops every answer about loads and prices of the unit. */
    public void forget(String adId) {
        later.drop("load " + adId);
        later.drop("price " + adId);
    }

    /** Uses up a loaded ad. What cannot be shown is only reported as closed. */
    public synchronized void show(String adId, String outcome) {
        Phone.oneOf(outcome, "closed", "skipped", Phone.SILENT);
        boolean ready = loaded.remove(adId);
        Kind kind = kinds.getOrDefault(adId, Kind.INTERSTITIAL);
        if (outcome.equals(Phone.SILENT)) return;
        if (!ready || kind != Kind.BANNER && !shown.isEmpty()) {
            Phone.after(0.1, () -> AdJniHelper.nativeOnAdClosed(adId));
        } else if (kind == Kind.BANNER) {
            Phone.after(0.1, () -> AdJniHelper.nativeOnAdShow(adId));
        } else {
            shown = adId;
            double opening = later.now() + 0.1;
            // The game gets a frame between the notice and the ad: it is asked for only when the notice is
            // out.
            Phone.after(0, () -> {
                AdJniHelper.nativeOnPauseGameByAd();
                later.at(opening, "", () -> open(adId, kind == Kind.VIDEO, outcome.equals("skipped")));
            });
        }
    }

    /** What is seen of it: a title and a text, by their keys. */
    public synchronized String screen() {
        if (!open) return "";
        boolean video = kinds.get(shown) == Kind.VIDEO;
        return video ? "phone.ad\n\nphone.video" : "phone.ad\n\nphone.interstitial";
    }

    /**
     * Ends the ad that covers the game; a reward not yet earned is lost. Not in its first half second: the
     * second half of a double click was meant for the game.
     */
    public void close() {
        String adId;
        synchronized (this) {
            if (!open || later.now() < opened + 0.5) return;
            adId = shown;
            open = false;
            shown = "";
        }
        later.drop("screen");
        AdJniHelper.nativeOnAdClosed(adId);
    }

    private void open(String adId, boolean video, boolean skipped) {
        synchronized (this) {
            open = true;
            opened = later.now();
        }
        AdJniHelper.nativeOnAdShow(adId);
        if (video && !skipped) later.in(5, "screen", () -> AdJniHelper.nativeOnVideoAdRewardGot(adId));
        later.in(!video ? 3 : skipped ? 1 : 5.5, "screen", this::close);
    }

    private synchronized void setLoaded(String adId, boolean isLoaded) {
        if (isLoaded) {
            loaded.add(adId);
        } else {
            loaded.remove(adId);
        }
    }
}
