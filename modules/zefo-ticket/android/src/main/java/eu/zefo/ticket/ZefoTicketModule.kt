package eu.zefo.ticket

import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File
import kotlinx.coroutines.Dispatchers
import kotlinx.coroutines.launch
import kotlinx.coroutines.withContext

/** Keeps the photos of tickets and of deliveries on the phone, and reads what is printed on them. */
class ZefoTicketModule : Module() {
  private val context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  private val photos by lazy { KeptPhotos(File(context.filesDir, "zefo-tickets")) }

  override fun definition() = ModuleDefinition {
    Name("ZefoTicket")

    OnCreate {
      // Whoever takes no new photo would keep the old ones for good.
      val kept = photos
      appContext.backgroundCoroutineScope.launch { kept.dropOld() }
    }

    AsyncFunction("recognize") Coroutine { uri: String, scope: String ->
      withContext(Dispatchers.IO) {
        val photo = uprightPhoto(context, uri)
        try {
          // Kept before it is read: a photo that can't be read must not be taken twice.
          val scan = photos.keep(scope, jpegOf(photo))
          photos.note(scope, scan.copy(text = printedText(photo))).toJson()
        } finally {
          photo.recycle()
        }
      }
    }

    AsyncFunction("load") Coroutine { scope: String ->
      withContext(Dispatchers.IO) { photos.last(scope)?.toJson() }
    }

    AsyncFunction("sharedPhoto") Coroutine { scope: String, fingerprint: String ->
      withContext(Dispatchers.IO) { photos.base64(scope, fingerprint) }
    }
  }
}
